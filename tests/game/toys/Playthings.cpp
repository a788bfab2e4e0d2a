#include "engine/render/LineRenderer.h"
#include "game/core/objects/ZDTurn.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/toys/media/ZDEPhone.h"
#include "game/toys/playthings/ZDEActionBoard.h"
#include "game/toys/playthings/ZDECandle.h"
#include "game/toys/playthings/ZDEDarts.h"
#include "game/toys/playthings/ZDEGiftBox.h"
#include "game/toys/playthings/ZDELaserGun.h"
#include "tests/game/Heard.h"
#include "tests/game/Playroom.h"

class Playthings : public Playroom {
protected:
    Complaints complaints;

    void TearDown() override {
        EXPECT_EQ(complaints.text, "");
        Playroom::TearDown();
    }

    template <class T> T& SleepingToy() {
        ZDDraggableObject& thing = SleepingThing("Toy", 24, 1, {1, 1}, floor);
        thing.Physics()->SetKinematic(true);
        return thing.Owner().Add<T>();
    }
    static SceneObject& Part(Component& toy) { return SceneObject::Create("Part", &toy.Owner()); }
    ZDSocket& Socket(const char* type) {
        ZDSocket& socket = SleepingSocket("Socket", {30, 5}, {4, 2}, type);
        socket.SetActive(true);
        return socket;
    }
};

TEST_F(Playthings, TheGunShootsInRhythmWhileItIsHeld) {
    SceneObject& object = SleepingThing("Gun", 24, 1).Owner();
    DestroyNow(object.Get<ZDDraggableObject>());
    auto& line = object.Add<LineRenderer>();
    auto& gun = object.Add<ZDELaserGun>();
    gun.Physics()->SetKinematic(true);
    object.SetActive(true);
    Step();
    auto framesLit = [&](int frames) {
        int lit = 0;
        for (int i = 0; i < frames; ++i) Step(), lit += line.IsEnabled();
        return lit;
    };
    Press({24, 1.5f});
    EXPECT_EQ(framesLit(114), 0);
    Move({24, 1.5f}, {24, 2});      // pressed or carried, it shoots on
    EXPECT_EQ(framesLit(154), 12);  // at 2 s and 4 s
    EXPECT_GT(framesLit(92), 0);
    Lift({24, 2});  // in the middle of the third shot
    EXPECT_EQ(framesLit(200), 0);

    for (auto [hand, side] : {std::pair{"Default\\CharRightHand", -1}, {"Default\\CharLeftHand", 1}}) {
        ZDSocketTag tag({hand}, {});
        ASSERT_TRUE(Socket(hand).Receive(&gun, &tag));
        EXPECT_EQ(gun.Scale().x, side);
    }
}

TEST_F(Playthings, PhonesTurnToTheEar) {
    using enum ZDEPhone::PhoneTypes;
    Socket("Doll\\Ear");
    const struct {
        ZDEPhone::PhoneTypes type;
        float x;
        Vec2 pictureScale;
        float pictureAngle, ownScale;
    } cases[] = {{ModernPhone, 29, {-1, -1}, 0, 1},     {ModernPhone, 31, {-1, 1}, 0, 1},
                 {OldPhone, 29, {1, 1}, 40, 1},         {OldPhone, 31, {1, 1}, -40, 1},
                 {WallmountedPhone, 29, {1, 1}, 0, -1}, {WallmountedPhone, 31, {1, 1}, 0, 1}};
    for (const auto& each : cases) {
        auto& phone = SleepingToy<ZDEPhone>();
        phone.type = each.type, phone.rotatePos = 40;
        phone.sock = {{"Doll\\Ear"}, {}, 0, true};
        phone.Draggable()->socketTags = {phone.sock};
        phone.SetActive(true);
        Step();
        ZDSprites& picture = *phone.Draggable()->Sprites();
        Press({24, 1.5f});
        Step(18);
        Move({24, 1.5f}, {each.x, 5});
        Step(5);
        EXPECT_EQ(picture.Scale(), each.pictureScale);
        EXPECT_NEAR(ShortestTurn(0, picture.LocalRotation()), each.pictureAngle, 0.01f);
        EXPECT_EQ(phone.Scale().x, each.ownScale);
        Lift({each.x, 5});
        Step(80);  // it says hello first
        EXPECT_EQ(picture.Scale(), (Vec2{1, 1}));
        EXPECT_EQ(picture.LocalRotation(), 0);
        DestroyNow(&phone.Owner());
    }
}

TEST_F(Playthings, AFastDartPassesSockets) {
    ZDSocket& box = Socket("Toys\\Box");
    for (int framesAtRest : {0, 3}) {
        auto& dart = SleepingToy<ZDEDarts>();
        dart.Draggable()->socketTags = {{box.socketTag, {}}};
        dart.SetActive(true);
        Step();
        Press({24, 1.5f});
        Step(18);
        Move({24, 1.5f}, {30, 5});
        Step(framesAtRest);
        Lift({30, 5});
        EXPECT_EQ(box.Count(), framesAtRest > 0 ? 1 : 0);
    }
}

TEST_F(Playthings, APresentOpensOnlyInAHandAndComesBackWrapped) {
    auto& present = SleepingToy<ZDEGiftBox>();
    present.wraper = &Part(present), present.gift = &Part(present);
    present.SetActive(true);
    Step();
    auto putInto = [&](const char* type, int frames) {
        ZDSocketTag tag({type}, {});
        Socket(type).Receive(present.Draggable(), &tag);
        Step(frames);
    };
    putInto("Toys\\Box", 30);
    EXPECT_FALSE(present.revealed);
    for (int frames : {30, 5}) {  // opened; and binned just before it would have
        putInto("Default\\CharLeftHand", frames);
        EXPECT_EQ(present.gift->IsActive(), frames == 30);
        present.Draggable()->DestroyMe();
        Step(240);
        EXPECT_TRUE(present.wraper->IsActive());
        EXPECT_FALSE(present.gift->IsActive());
    }
}

TEST_F(Playthings, AFlameIsNeverSavedHalfGrownAndFlickersWithinLimits) {
    auto& candle = SleepingToy<ZDECandle>();
    SceneObject& flame = Part(candle);
    candle.candleSprite = &flame.Add<SpriteRenderer>();
    candle.animated = true;
    candle.SetActive(true);
    Step();
    candle.HandleClick(nullptr, {});
    EXPECT_LT(flame.Place().Scale().y, 0.2f);
    ZDSharing::Instance().onBeforeSave.Raise();
    EXPECT_EQ(flame.Place().Scale().y, 1);
    Step(12);
    float least = 1, most = 1;
    for (int i = 0; i < 120; ++i) {
        Step();
        least = std::min(least, flame.Place().Scale().y), most = std::max(most, flame.Place().Scale().y);
    }
    EXPECT_NEAR(least, 0.92f, 0.01f);
    EXPECT_NEAR(most, 1.1f, 0.01f);
    candle.Owner().Get<ZDDraggableObject>()->DestroyMe();
    EXPECT_FALSE(candle.isLit || flame.IsActive());
}

TEST_F(Playthings, AClapperboardThatWasSavedOpenClosesAtTheFirstPress) {
    auto& board = SleepingToy<ZDEActionBoard>();
    board.topSprite = &Part(board).Add<SpriteRenderer>();
    board.topSprite->Place().SetAngles({0, 0, -10.5f});
    board.SetActive(true);
    Step();
    board.OnPressedHandler(nullptr, {});
    EXPECT_EQ(board.topSprite->Place().Angles().z, 0);
}
