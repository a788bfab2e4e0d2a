#include <functional>
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDClickableObject.h"
#include "tests/game/Playroom.h"

namespace {
/// Something with a group of its own, and with a lock that can hide it.
struct GroupMember : Component, BottomMenu::IMenuLayoutElement, BottomMenu::IMenuFilterVisibility {
    std::string group;
    bool isUnlocked = true;

    Vec2 GetOffsetInMenu() override { return {0, 0.5f}; }
    std::string GetGroupString() override { return group; }
    bool CanShow() override { return isUnlocked; }

    static void Describe(TypeBuilder<GroupMember>& type) {
        type.Name("Tests", "GroupMember");
        type.Base<Component, BottomMenu::IMenuLayoutElement, BottomMenu::IMenuFilterVisibility>();
    }
};
}
template struct Registered<GroupMember>;

class Shelf : public Playroom {
protected:
    BottomMenu* menu = nullptr;

    void SetUp() override {
        Playroom::SetUp();
        DestroyNow(&BottomMenu::Instance()->Owner());
        SceneObject& object = Asleep("Menu");
        menu = &object.Add<BottomMenu>();
        menu->wall = Sprite::Create(Texture::Create(Color{1, 1, 1, 1}), {0, 0, 203, 500}, {101.5f, 500});
        object.SetActive(true);
        Step(2);
    }

    void TearDown() override {
        for (const Ref<SceneObject>& object : made) DestroyNow(object);
        Playroom::TearDown();
    }

    SceneObject& Parked(const char* group) {
        SceneObject& object = Thing("Parked", 25, 0).Owner();
        object.Get<ZDPhysics>()->SetKinematic(true);
        object.Add<GroupMember>().group = group;
        menu->AddObjectToMenu(group, object, BottomMenu::Slot::First, BottomMenu::Arrival::Snap);
        made.push_back(&object);
        return object;
    }

    void Open(const char* group) {
        menu->SetActiveMenuGroup(group);
        menu->ShowMenu();
        Step(90);
    }

    static Vec2 View() { return ZDCameraBounds::Instance()->WorldPosition(); }
    static Vec2 InView(const SceneObject& object) { return Vec2(object.Place().WorldPosition()) - Vec2{View().x, 0}; }

private:
    std::vector<Ref<SceneObject>> made;
};

TEST_F(Shelf, ShowsOneGroupInCentredSlotsBelowTheRoom) {
    SceneObject &first = Parked("Cats"), &second = Parked("Cats"), &third = Parked("Cats"), &other = Parked("Dogs");
    Open("Cats");
    EXPECT_FLOAT_EQ(View().y, 0);
    for (auto [object, x] : {std::pair{&first, 2}, {&second, 0}, {&third, -2}}) {
        EXPECT_NEAR(InView(*object).x, x, 0.11);
        EXPECT_NEAR(InView(*object).y, -4.5, 0.11);
    }
    EXPECT_EQ(other.Place().WorldPosition(), menu->hidePosition);

    menu->SwapGroups("Dogs");
    Step(90);
    EXPECT_NEAR(InView(other).x, 0, 0.11);
    EXPECT_EQ(first.Place().WorldPosition(), menu->hidePosition);
}

TEST_F(Shelf, ClosesWhenThePlayerTurnsToTheRoom) {
    Thing("Toy", 24, 0);
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"a press on nothing",
         [] {
             Press({30, 3}), Step(2), Lift({30, 3});
         }},
        {"a toy is held",
         [] {
             Press({24, 0.5f}), Step(2), Lift({24, 0.5f});
         }},
        {"a pause", [this] { game->unfocused.Raise(game); }},
        {"the camera shakes meanwhile",
         [this] {
             menu->HideMenu(false);
             Step(8);
             ZDCameraManager::Instance()->HitCamera();
         }},
        {"the title", [] { ZDCameraManager::Instance()->GoToRoom("Start", 0.5f, 0); }}};
    for (const auto& [name, happen] : cases)
        for (int sinceChangeOfGroup : {90, 4, 22}) {
            Open("Cats");
            menu->SwapGroups("Dogs");
            Step(sinceChangeOfGroup);
            ASSERT_TRUE(menu->IsVisible()) << name;
            happen();
            Step(60);
            EXPECT_FALSE(menu->isVisible || menu->isClosing) << name;
            EXPECT_FLOAT_EQ(View().y, 5) << name;
        }
    Open("Cats");
    EXPECT_FALSE(menu->isVisible) << "it stays shut on the title";
}

// The view goes down by half a screen, and the finger is over the shelf now.
TEST_F(Shelf, OpensUnderAFingerAndParksNothingThatThisTouches) {
    Parked("Cats");
    SceneObject& doll = Parked("Dolls");
    menu->RemoveObjectFromMenu("Dolls", doll);
    doll.Place().SetWorldPosition({25, 0.5f});
    Step(30);
    const Vec2 place = doll.Place().WorldPosition(), finger = OnScreen(place + Vec2{0, 0.5f});
    for (bool moves : {false, true}) {
        Fingers::Feed({0, FingerAction::Down, finger}), Step(10);
        EXPECT_TRUE(doll.Get<ZDDraggableObject>()->IsPressed());
        Open("Cats");
        EXPECT_FALSE(doll.Get<ZDDraggableObject>()->IsPressed());
        if (moves) Fingers::Feed({0, FingerAction::Move, finger + Vec2{200, 0}}), Step(10);
        Fingers::Feed({0, FingerAction::Up, finger}), Step(30);
        EXPECT_EQ(Vec2(doll.Place().WorldPosition()), place);
        menu->HideMenu(false), Step(90);
    }
}

// Its press has closed the shelf, and the view glides away under that finger.
TEST_F(Shelf, AFingerGetsWhatItPressesInTheRoomBehind) {
    struct Listener : Tracked {
        std::vector<Vec2> taps, presses, holds, releases;
        void Tapped(Object*, Vec2 at) { taps.push_back(at); }
        void Down(Object*, Vec2 at) { presses.push_back(at); }
        void Hold(Object*, Vec2 at) { holds.push_back(at); }
        void Up(Object*, Vec2 at) { releases.push_back(at); }
    } heard;
    Parked("Cats");
    ZDDraggableObject& toy = Thing("Toy", 25, 0);
    toy.OnTapped.Add(&heard, &Listener::Tapped);
    SceneObject& object = Asleep("Button");
    object.SetLayer(PhysicsLayer::L_INTERACTIVE);
    object.Place().SetPosition({30, 1});
    object.Add<BoxCollider>().SetTrigger(true);
    auto& button = object.Add<ZDClickableObject>();
    button.OnPointerDown.Add(&heard, &Listener::Down);
    button.OnPointerHold.Add(&heard, &Listener::Hold);
    button.OnPointerUp.Add(&heard, &Listener::Up);
    object.SetActive(true);
    Step(60);
    for (int frames : {0, 5, 15, 60}) {
        SCOPED_TRACE(frames);
        heard.taps.clear(), heard.presses.clear(), heard.holds.clear(), heard.releases.clear();
        Open("Cats");
        const Vec2 place = toy.WorldPosition(), grip = place + Vec2{0, 0.5f};
        Vec2 finger = OnScreen(grip);
        Fingers::Feed({0, FingerAction::Down, finger}), Step(1 + frames);
        Fingers::Feed({0, FingerAction::Up, finger}), Step(90);
        ASSERT_EQ(heard.taps.size(), 1u);
        EXPECT_LT((heard.taps[0] - grip).Length(), 0.01f);
        EXPECT_EQ(toy.WorldPosition(), place);

        Open("Cats");
        finger = OnScreen({30, 1});
        Fingers::Feed({0, FingerAction::Down, finger}), Step(1 + frames);
        Fingers::Feed({0, FingerAction::Up, finger}), Step(90);
        ASSERT_TRUE(heard.presses.size() == 1 && heard.releases.size() == 1);
        heard.holds.push_back(heard.releases[0]);
        for (Vec2 at : heard.holds) EXPECT_LT((at - Vec2{30, 1}).Length(), 0.01f) << "it is steered by the view";

        Open("Cats");
        finger = OnScreen(grip);
        Fingers::Feed({0, FingerAction::Down, finger}), Step(1 + frames);
        for (int i = 0; i < 6; ++i) Fingers::Feed({0, FingerAction::Move, finger += Vec2{20, 0}}), Step();
        EXPECT_TRUE(toy.isMoving);
        Fingers::Feed({0, FingerAction::Up, finger}), Step();
        EXPECT_LT((OnScreen(toy.WorldPosition() + Vec2{0, 0.5f}) - finger).Length(), 40) << "it is not in the finger";
        float highest = toy.WorldPositionY(), start = highest;
        for (int i = 0; i < 120; ++i) Step(), highest = std::max(highest, toy.WorldPositionY());
        EXPECT_LT(highest, start + 0.1f) << "the view has flung it";
        toy.SetWorldPosition(place), toy.StayPut();
    }
}

TEST_F(Shelf, ALongRowSlidesToItsEndAndSpringsBack) {
    SceneObject& rightmost = Parked("Cats");
    for (int i = 0; i < 14; ++i) Parked("Cats");
    Open("Cats");
    float halfView = ZDCameraBounds::Instance()->Rect().width / 2, camera = View().x;
    for (int stroke = 0; stroke < 2; ++stroke) {
        Press({camera + 7, -1});
        Move({camera + 7, -1}, {camera - 7, -1});
        Lift({camera - 7, -1});
    }
    EXPECT_LT(InView(rightmost).x, halfView - 2.2f) << "pulled past its end";
    EXPECT_GT(InView(rightmost).x, halfView - 2 - menu->maxOffset - 0.1f);
    Step(120);
    EXPECT_NEAR(InView(rightmost).x, halfView - 2, 0.11);
    EXPECT_TRUE(menu->isVisible);
    EXPECT_FLOAT_EQ(View().x, camera);
}

TEST_F(Shelf, DestroysOnlyWhatIsDroppedOnTheOpenDeleteGroup) {
    Open("DELETE");
    Ref<SceneObject> whileOpen = &Parked("Cats"), dropped = &Parked("");
    menu->HideMenu(true);
    Ref<SceneObject> afterwards = &Parked("Cats"), withoutGroup = &Parked("");
    Step();
    EXPECT_FALSE(dropped);
    for (const Ref<SceneObject>& kept : {whileOpen, afterwards, withoutGroup})
        EXPECT_TRUE(kept && menu->ContainsObjectSlowCheck(*kept));
}

TEST_F(Shelf, HidesWhatIsLockedAndForgetsWhatLeavesAltogether) {
    SceneObject& locked = Parked("Cats");
    locked.Get<GroupMember>()->isUnlocked = false;
    Open("Cats");
    EXPECT_EQ(locked.Place().WorldPosition(), menu->hidePosition);

    menu->AddObjectToMenu("Cats", locked, BottomMenu::Slot::First,
                          BottomMenu::Arrival::Snap);  // listed as a cat and as hidden now
    EXPECT_TRUE(menu->RemoveIfInMenu("HIDDEN", locked));
    EXPECT_FALSE(menu->ContainsObject("Cats", locked));
}

TEST_F(Shelf, WhatAParkedThingCarriesRestsUntilItLeaves) {
    ZDDraggableObject& carrier = Thing("Carrier", 25, 0);
    Ref<ZDPhysics> awake = Thing("Awake", 25, 1, {1, 1}, &carrier.Owner()).Physics();
    Ref<ZDPhysics> resting = Thing("Resting", 25, 1, {1, 1}, &carrier.Owner()).Physics();
    Step();
    resting->SetSimulated(false);
    menu->AddObjectToMenu("Cats", carrier.Owner(), BottomMenu::Slot::First, BottomMenu::Arrival::Snap);
    Open("Cats");
    EXPECT_FALSE(awake->Simulated());
    menu->RemoveIfInMenu("Cats", carrier.Owner());
    EXPECT_TRUE(awake->Simulated());
    EXPECT_FALSE(resting->Simulated());
}
