#include <set>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Blend.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"
#include "tests/game/Heard.h"
#include "tests/game/Playroom.h"

/// A tap toy as the kit means it: it rises, flaps and comes home.
class KitBat : public ZDInteractive {
public:
    std::vector<Ref<SceneObject>> wings;
    Ref<AudioClip> flutter;
    int flights = 0;

    static void Describe(TypeBuilder<KitBat>& type) {
        type.Name("Tests", "PropKit.KitBat");
        type.Base<ZDInteractive>();
    }

protected:
    void Start() override {
        home = Kit::Pose::Of(&Place());
        Kit::RestNowAndBeforeSaves(this, &KitBat::Rest);
    }
    void OnPointerDown(Object*, Vec2) override { StartRoutine(YFly()); }

private:
    Kit::Pose home;
    Kit::Voice voice;

    Routine YFly() {
        Kit::TapLock lock(Owner());
        ++flights;
        voice.Loop(*this, flutter);
        for (float t : Kit::Blend(0.5f, Ease::OutBack)) {
            SetLocalPositionY(home.position.y + t);
            co_await NextFrame();
        }
        co_await Kit::FlipBook(wings).Forward(*this, 0.1f);
        Rest();
    }
    void Rest() {
        Kit::StopShow(*this);
        voice.Stop();
        home.Put(&Place());
        Kit::FlipBook(wings).Show(0);
    }
};
template struct Registered<KitBat>;

class PropKit : public Playroom {
protected:
    Complaints complaints;

    KitBat& Bat() {
        SceneObject& object = Asleep("Bat");
        object.SetLayer(PhysicsLayer::L_INTERACTIVE);
        object.Place().SetPosition({25, 5});
        object.Add<BoxCollider>().SetTrigger(true);
        object.Get<BoxCollider>()->SetSize({4, 4});
        object.Add<ZDClickableObject>();
        auto& bat = object.Add<KitBat>();
        bat.wings = {&Asleep("Up", &object), nullptr, &Asleep("Down", &object)};
        bat.flutter = TestClip("flutter");
        object.SetActive(true);
        Step();
        return bat;
    }
    static void Tap() { Press({25, 5}), Lift({25, 5}); }
    static bool Refuse(ZDSocket*, ZDDraggableObject*) { return false; }
    static void TakeOut(Object* socket, ZDDraggableObject* thing) {
        static_cast<ZDSocket*>(socket)->RemoveOnBeforeRecieveObject(thing);
    }
};

TEST_F(PropKit, ShowRunsOnceAndAnswersAgain) {
    KitBat& bat = Bat();
    for (int i = 0; i < 10; ++i) Tap();
    EXPECT_EQ(bat.flights, 1);
    EXPECT_TRUE(bat.Owner().Get<BoxCollider>()->IsEnabled());  // what a save would hold
    Step(26);
    EXPECT_EQ(bat.LocalPositionY(), 6);
    EXPECT_TRUE(bat.wings[2]->IsActive());
    EXPECT_EQ(VoicesOf("flutter"), 1);
    Step(6);
    EXPECT_EQ(VoicesOf("flutter"), 0);
    Tap();
    EXPECT_EQ(bat.flights, 2);
    EXPECT_EQ(complaints.text, "");
}

TEST_F(PropKit, ShowThatIsCutOffLeavesNoLock) {
    KitBat& bat = Bat();
    Tap();
    Step(10);
    ZDSharing::Instance().onBeforeSave.Raise();
    EXPECT_EQ(bat.LocalPositionY(), 5);
    EXPECT_EQ(VoicesOf("flutter"), 0);
    Tap();
    bat.SetActive(false);
    bat.SetActive(true);
    Tap();
    EXPECT_EQ(bat.flights, 3);
}

TEST_F(PropKit, TimedLockRunsOutWhileHidden) {
    KitBat& bat = Bat();
    Kit::LockTapsFor(bat.Owner(), 1);
    Tap();
    EXPECT_EQ(bat.flights, 0);
    bat.SetActive(false);
    Step(60);
    bat.SetActive(true);
    Tap();
    EXPECT_EQ(bat.flights, 1);
}

TEST_F(PropKit, LateStopSilencesNobodyElse) {
    AudioClip* clip = TestClip("squeak");
    Kit::Voice voice;
    voice.Play(*game, clip);
    Step(40);
    Kit::PlaySound(clip);
    voice.Stop();
    EXPECT_EQ(VoicesOf("squeak"), 1);

    voice.Loop(*game, clip);
    voice.FadeOut(0.2f);
    Step(5);
    voice.Loop(*game, clip);  // wanted again in the middle of its fade
    Step(60);
    EXPECT_TRUE(voice.IsPlaying());
}

TEST_F(PropKit, AnotherIsAnyOtherOne) {
    struct Case {
        int current, count;
        std::set<int> possible;
    } cases[] = {{0, 0, {0}}, {0, 1, {0}}, {1, 2, {0}}, {1, 4, {0, 2, 3}}, {-1, 2, {0, 1}}, {99, 2, {0, 1}}};
    for (const Case& each : cases) {
        std::set<int> drawn;
        for (int i = 0; i < 100; ++i) drawn.insert(Kit::Another(each.current, each.count));
        EXPECT_EQ(drawn, each.possible) << each.current << " of " << each.count;
    }
}

TEST_F(PropKit, BlendEndsOnOneWhateverItsTime) {
    for (float seconds : {0.f, -1.f, NAN, 0.1f}) {
        std::vector<float> steps;
        for (float t : Kit::Blend(seconds, Ease::OutExpo)) steps.push_back(t);
        ASSERT_EQ(steps.size(), seconds > 0 ? 6u : 1u);
        EXPECT_EQ(steps.back(), 1);
    }
}

TEST_F(PropKit, HolderIsOneSocketAway) {
    KitBat& doll = Bat();
    ZDSocket &hand = SleepingSocket("Hand", {25, 5}), &inside = SleepingSocket("Inside", {25, 5});
    ZDDraggableObject &basket = Thing("Basket", 30, 1), &apple = Thing("Apple", 32, 1);
    hand.Place().SetParent(&doll.Place());
    inside.Place().SetParent(&basket.Place());
    hand.SetActive(true), inside.SetActive(true);
    ASSERT_TRUE(Kit::MoveToSocket(&basket, &hand) && Kit::MoveToSocket(&apple, &inside));
    EXPECT_EQ(Kit::HolderOf<KitBat>(basket).Get(), &doll);
    EXPECT_FALSE(Kit::HolderOf<KitBat>(apple));
    EXPECT_EQ(Kit::HolderOf<ZDDraggableObject>(apple).Get(), &basket);
}

TEST_F(PropKit, RefusedMoveLosesNothing) {
    ZDSocket &home = SleepingSocket("Home", {25, 5}), &full = SleepingSocket("Full", {28, 5}),
             &fickle = SleepingSocket("Fickle", {31, 5});
    for (ZDSocket* socket : {&home, &full, &fickle}) socket->SetActive(true);
    full.CanReceive.Add(&Refuse);
    fickle.OnBeforeReceivedObject.Add(&TakeOut);
    ZDDraggableObject& thing = Thing("Thing", 25, 1);
    Step();
    ASSERT_TRUE(Kit::MoveToSocket(&thing, &home));
    for (ZDSocket* socket : {&full, &fickle, static_cast<ZDSocket*>(nullptr)}) {
        EXPECT_FALSE(Kit::MoveToSocket(&thing, socket));
        EXPECT_EQ(Kit::SocketOf(thing).Get(), &home);
    }
    home.CanReceive.Add(&Refuse);
    EXPECT_FALSE(Kit::MoveToSocket(&thing, &fickle));
    Step(120);
    EXPECT_TRUE(thing.Owner().Above<ZDPlacementCollider>());
}

TEST_F(PropKit, FindsAndNamesWhatIsAtAPoint) {
    Thing("Cover", 25, 1);
    ZDDraggableObject& bottle = Thing("Bottle", 25, 1);
    auto& bag = bottle.Owner().Add<ZDEDataHolder>();
    EXPECT_FALSE(ZDEDataHolder::IsNamed(&bottle, ""));
    bag.strings = "Cure";
    auto at = [](Vec2 point) { return Kit::FindAt<ZDEDataHolder>(point, LayerMask::All()); };
    EXPECT_TRUE(ZDEDataHolder::IsNamed(at({25, 1.5f}), "Cure"));
    EXPECT_FALSE(ZDEDataHolder::IsNamed(at({27, 1.5f}), "Cure"));
}
