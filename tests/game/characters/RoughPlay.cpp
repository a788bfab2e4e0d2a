#include <random>
#include "game/characters/wearables/Wearer.h"
#include "game/characters/wearables/ZDECharacterMannequin.h"
#include "game/characters/wearables/ZDEGloves.h"
#include "game/characters/wearables/ZDEMask.h"
#include "game/core/sockets/ZDHovering.h"
#include "tests/game/behaviours/FurnishedRoom.h"

namespace {
using Body = CharacterSocketData;

struct Garment {
    const char* name;
    Ref<ZDSocket> Body::*socket;
};
const Garment Wardrobe[]{{"Hoodie", &Body::outfit},
                         {"Ballgown", &Body::outfit},
                         {"RainBoots", &Body::shoes},
                         {"Sneakers", &Body::shoes},
                         {"Beanie", &Body::hat},
                         {"KingsCrown", &Body::hat},
                         {"RainbowWig", &Body::wig},
                         {"PlaitExtension", &Body::wig},
                         {"GhostHood", &Body::mask},
                         {"FoxMask", &Body::mask},
                         {"Sunglasses", &Body::glasses},
                         {"Scarf", &Body::neck},
                         {"Mittens", &Body::gloveLeft},
                         {"BoxingGloves", &Body::gloveRight},
                         {"FrogPuppet", &Body::gloveRight},
                         {"RubberGlove", &Body::gloveLeft},
                         {"Muff", &Body::accesory}};
const char* const Wearers[]{"Woman", "Boy", "Stand"};

/// Two fingers dress and undress two dolls and a mannequin at random, seat them and put them to bed, and the game is
/// saved or started again in the middle of it. The parameter seeds the dice.
class RoughPlay : public FurnishedRoom, public testing::WithParamInterface<int> {
protected:
    std::mt19937 dice{static_cast<unsigned>(GetParam())};
    std::string story;  // of the last round, for a failure's message

    size_t Below(size_t count) { return dice() % count; }

    static Body& BodyOf(const char* name) { return Wearer(Named<Transform>(name)).Sockets(); }

    /// Presses a doll or a garment and moves it where it may belong. Answers where the finger is.
    Vec2 Fetch(int finger) {
        bool isDoll = Below(4) == 0;
        const Garment& garment = Wardrobe[Below(std::size(Wardrobe))];
        const char* wearer = Wearers[Below(isDoll ? 2 : 3)];
        Ref<ZDDraggableObject> thing = Named(isDoll ? wearer : garment.name);
        Vec2 place{50 + 0.1f * static_cast<float>(Below(140)), 1.6f};
        story += thing->Owner().name;
        if (Below(4) > 0) {
            const char* goal = !isDoll ? wearer : Below(2) ? "Seat" : "Bed";
            place = isDoll ? Named<ZDSocket>(goal)->WorldPosition() : (BodyOf(goal).*garment.socket)->WorldPosition();
            story += std::string(" to ") + goal;
        }
        story += "; ";
        Vec2 at = thing->Physics()->DraggableCollider()->IsEnabled() ? Grip(*thing) : thing->WorldPosition();
        PickUp(at, finger);
        at = thing->isMoving ? place - thing->pointerOffset : place;
        Touch(FingerAction::Move, at, finger);
        Step(1 + static_cast<int>(Below(12)));
        return at;
    }

    static void ExpectGarmentsWhole() {
        EXPECT_EQ(PreviewCount(), 0);
        std::vector<Ref<ZDDraggableObject>> all;
        Scenes::All(all, Where::ActiveScene, Inactive::Include);
        for (const Garment& garment : Wardrobe) {
            SCOPED_TRACE(garment.name);
            auto isIt = [&](const Ref<ZDDraggableObject>& each) { return each->Owner().name == garment.name; };
            ASSERT_EQ(std::ranges::count_if(all, isIt), 1);
            ZDDraggableObject& thing = **std::ranges::find_if(all, isIt);
            EXPECT_GE(Alpha(thing), 1);
            EXPECT_FALSE(thing.isMoving);
            if (Wearer(&thing)) continue;
            EXPECT_TRUE(thing.Owner().Above<ZDRoom>()) << "a save would lose it";
            EXPECT_TRUE(thing.Physics()->DraggableCollider()->IsEnabled());
            EXPECT_TRUE(thing.Physics()->SupportCollider()->IsEnabled());
            EXPECT_NEAR(thing.Place().Scale().x, 1, 0.01f);
            EXPECT_NEAR(thing.Sprites()->Scale().x, 1, 0.01f);
            EXPECT_GT(thing.WorldPositionY(), -1);
        }
    }

    static void ExpectBodyMatchesClothes(const char* name) {
        SCOPED_TRACE(name);
        Wearer wearer(Named<Transform>(name));
        const Body& body = wearer.Sockets();
        for (const Garment& garment : Wardrobe) EXPECT_LE((body.*garment.socket)->Count(), 1) << garment.name;
        if (wearer.character && wearer.character->charState() == CharState::Sleeping) return;

        Ref<ZDEGloves> left = WornIn<ZDEGloves>(body.gloveLeft), right = WornIn<ZDEGloves>(body.gloveRight);
        EXPECT_EQ(left && left->twoHanded, right && right->twoHanded);
        Ref<ZDEMask> mask = WornIn<ZDEMask>(body.mask);
        EXPECT_EQ(body.glasses->Collider()->IsEnabled(), !mask || !mask->discardGlasses);
        if (!wearer.character) return;

        EXPECT_EQ(body.leftHand->maxAcceptedItems == 0, left && left->disableHandSocket);
        EXPECT_EQ(body.rightHand->maxAcceptedItems == 0, right && right->disableHandSocket);
        EXPECT_EQ(body.rightHand->Collider()->IsLocked(),
                  body.accesory->Count() > 0 || (right && right->disableHandSocket));  // the muff, or a boxing glove
        EXPECT_EQ(body.mouth->Owner().IsActiveInHierarchy(), !mask || !mask->blockMouth);
        if (!mask && body.hat->Count() == 0) {
            EXPECT_TRUE(body.wig->Owner().IsActiveInHierarchy());
        }
    }
};

TEST_P(RoughPlay, LeavesEveryGarmentAndEveryBodyInOrder) {
    Socket("Seat", "Default\\CharSitArea", {58, 2.5f});
    Socket("Bed", "Default\\CharSleepAreaLeft", {63, 4});
    Furnish("DollWoman", "Woman", {51, 3.1f});
    Furnish("DollBoy", "Boy", {54, 2.6f});
    Furnish<Transform>("MannequinAdult", "Stand", {60.5f, 1.9f});
    float x = 48.2f;
    for (const Garment& garment : Wardrobe) Furnish(garment.name, garment.name, {x += 1, 0.4f});
    Step(30);

    for (int round = 0; round < 60 && !HasFailure(); ++round) {
        story = "round " + std::to_string(round) + ": ";
        Vec2 first = Fetch(0);
        if (Below(2)) Touch(FingerAction::Up, Fetch(1), 1);
        if (Below(10) == 0) {
            story += "save; ";
            ZDSharing::Instance().Save();
        }
        Touch(FingerAction::Up, first);
        Step(60);
        if (Below(10) == 0) {
            story += "restart";
            Restart();
            Step(30);
        }
        SCOPED_TRACE(story);
        ExpectGarmentsWhole();
        for (const char* name : Wearers) ExpectBodyMatchesClothes(name);
    }
}
INSTANTIATE_TEST_SUITE_P(, RoughPlay, testing::Values(13, 16));
}
