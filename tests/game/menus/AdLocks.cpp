#include <gtest/gtest.h>
#include <unistd.h>
#include "engine/core/Date.h"
#include "engine/core/math/Box.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Steps.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/values/ScriptableValue.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Holders.h"
#include "game/menus/locks/BaseUnlockAds.h"
#include "game/menus/travel/ZDCHotAirBalloon.h"
#include "game/menus/unlocks/ObjectUniqueTag.h"
#include "game/menus/unlocks/PersistentUnlockTagsBehaviour.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/SimpleFileInterface.h"
#include "game/services/ads/system/AdSystem.h"
#include "game/services/ads/system/AdSystemInitializerAttribute.h"
#include "tests/game/Heard.h"
#include "tests/game/services/FakeAd.h"

/// The shipped attic, with a clock and one rewarded ad that the test holds in its hand.
class AdLocks : public testing::Test {
protected:
    static inline Date now;
    std::string folder = testing::TempDir() + "locks-" + std::to_string(getpid());
    std::shared_ptr<FakeAd> ad = std::make_shared<FakeAd>();
    std::vector<AdSystemInitializerAttribute> networks = std::exchange(AdSystemInitializerAttribute::Declared(), {});

    void SetUp() override {
        now = Date::Of(2030, 5, 1, 12, 0, 0, Date::Kind::Local);
        Date::TakeFrom([] { return now; });
        Files::UseRoot(folder, "game");
        AppFileInterface::SetFileInterface(std::make_shared<SimpleFileInterface>(Files::AppFiles()));
        Restart();
    }
    void TearDown() override {
        Steps::DestroyEverything();
        AppFileInterface::SetFileInterface(nullptr);
        AdSystemInitializerAttribute::Declared() = networks;
        Date::TakeFrom(nullptr);
        Files::DeleteFolder(folder);
    }

    /// Nothing is kept but the files.
    void Restart() {
        Steps::DestroyEverything();
        for (const auto& tag : ObjectUniqueTag::Database().GetObjects()) tag->SetIsUnlocked(false);
        PersistentUnlockTagsBehaviour::AutoInitialize();
        Scenes::Load("Home");
        FrameLoop::Step(10);
        Assets::Load<ScriptableIntValue>("CurrentDay")->SetValue(7);
        AdSystem::Instance().InitializeAsync({{std::make_shared<FakeNetwork>(ad), "mock"}}, {});
        FrameLoop::Step(5);
        AdSystem::Instance().RefreshState.Raise();
    }

    static Ref<BaseUnlockAds> LockOf(const std::string& tag) {
        return ZDUtilities::FindComponent<BaseUnlockAds>([&](auto& lock) { return lock.objectTag->name == tag; });
    }
    static bool IsShown(const std::string& tag) { return LockOf(tag)->Place().Scale().x == 1; }

    static void Show(const std::string& tag) {
        ZDCameraManager::Instance()->GoToRoom("Attic", LockOf(tag)->WorldPositionX() < 540 ? 0 : 1, 0);
        if (tag == "KitTag") BottomMenu::Instance()->SwapGroups("ChildFemale");
        FrameLoop::Step(120);
    }
    static void Touch(FingerAction action, Vec2 at, int frames) {
        Fingers::Feed({0, action, at, true});
        FrameLoop::Step(frames);
    }
    static void Tap(Vec2 at) { Touch(FingerAction::Down, at, 3), Touch(FingerAction::Up, at, 3); }
    static void Carry(Vec2 from, Vec2 to) {
        Touch(FingerAction::Down, from, 20);
        for (int i = 1; i <= 20; ++i) Touch(FingerAction::Move, from + (to - from) * (static_cast<float>(i) / 20), 2);
        Touch(FingerAction::Up, to, 60);
    }
    void Watch(const std::string& tag, bool toTheEnd) {
        int before = ad->shows;
        Tap(LockOf(tag)->WorldPosition()), Tap(LockOf(tag)->WorldPosition());
        EXPECT_EQ(ad->shows, before + 1) << tag;
        EXPECT_FALSE(ZDGameManager::Instance()->listenToFocusUnfocus);
        ad->show.Succeed(toTheEnd);
        FrameLoop::Step(60);  // the game was saved before the ad, and the dolls go back to their slots
        EXPECT_TRUE(ZDGameManager::Instance()->listenToFocusUnfocus);
    }
    static bool CanBePickedUp(const std::string& tag) {
        auto thing = LockOf(tag)->Owner().Above<ZDDraggableObject>();
        Vec2 at = thing->WorldPosition() + Vec2{-0.1f, 0.15f};
        if (tag == "KitTag" || tag == "ToyBalloonTag") at = thing->WorldPosition() + Vec2{0, 1.9f};
        return ZDCameraManager::GetObjectAtPosition(at, ZDCameraManager::Instance()->interactiveLayer).Id() ==
               thing.Id();
    }
    static void Wait(int64_t time) {
        now = now + time;
        FrameLoop::Step(601);
    }
};

TEST_F(AdLocks, OnlyAWholeAdOpensALockAndItStaysOpenForItsTimeOverARestart) {
    struct Case {
        std::string tag;
        bool isCarried, afterAd, afterAnHour, afterADay;  // whether it is open
    };
    const Case cases[] = {
        {"GoldenBunnyTag", true, true, true, true},    {"PetCrownTag", true, true, true, true},
        {"ConfettiBoxTag", false, true, false, false}, {"SweeperTag", false, true, false, false},
        {"PosterTag", false, false, false, false},     {"SpaceSuitTag", true, true, true, true},
        {"ToyBalloonTag", true, true, true, false},    {"KitTag", true, true, true, false},
    };
    Complaints complaints;
    for (const Case& test : cases) {
        SCOPED_TRACE(test.tag);
        Show(test.tag);
        EXPECT_EQ(LockOf(test.tag)->Owner().Get<SpriteRenderer>()->sprite->name, "ad-lock");
        Watch(test.tag, false);
        EXPECT_TRUE(IsShown(test.tag));
        EXPECT_FALSE(test.isCarried && CanBePickedUp(test.tag));
        Watch(test.tag, true);
        EXPECT_EQ(!IsShown(test.tag), test.afterAd);
        EXPECT_TRUE(!test.isCarried || CanBePickedUp(test.tag));
    }
    ZDGameManager::Instance()->ApplicationPause();
    EXPECT_EQ(complaints.Take(), "");
    Restart();
    Wait(Date::Hour);
    for (const Case& test : cases) EXPECT_EQ(!IsShown(test.tag), test.afterAnHour) << test.tag;
    Wait(Date::Day);
    for (const Case& test : cases) {
        Show(test.tag);
        EXPECT_EQ(!IsShown(test.tag), test.afterADay) << test.tag;
        EXPECT_TRUE(!test.isCarried || CanBePickedUp(test.tag) == test.afterADay) << test.tag;
    }
}

TEST_F(AdLocks, WhereALockWasNoFingerTakesTheThing) {
    Show("PetCrownTag");
    Watch("PetCrownTag", true);
    auto crown = LockOf("PetCrownTag")->Owner().Above<ZDDraggableObject>();
    crown->Physics()->UpdateDragCollider();  // as at each landing
    Vec2 beside = crown->WorldPosition() + Vec2{0.7f, 0.1f};
    LayerMask touchable = ZDCameraManager::Instance()->interactiveLayer;
    EXPECT_NE(ZDCameraManager::GetObjectAtPosition(beside, touchable).Id(), crown.Id());
}

TEST_F(AdLocks, TwoFingersOnTwoLocksGetOneAd) {
    Show("GoldenBunnyTag");
    Tap(LockOf("GoldenBunnyTag")->WorldPosition()), Tap(LockOf("ToyBalloonTag")->WorldPosition());
    EXPECT_EQ(ad->shows, 1);
    ad->show.Succeed(true);
    FrameLoop::Step(3);
    EXPECT_TRUE(!IsShown("GoldenBunnyTag") && IsShown("ToyBalloonTag"));
    EXPECT_TRUE(ZDGameManager::Instance()->listenToFocusUnfocus);
}

TEST_F(AdLocks, WithoutAnAdTheLocksAreGreyAndTheBalloonIsFree) {
    Show("SpaceSuitTag");
    AdSystem::Instance().SetActive(ad, false);
    EXPECT_EQ(LockOf("SpaceSuitTag")->Owner().Get<SpriteRenderer>()->sprite->name, "ad-lock-waiting");
    Tap(LockOf("SpaceSuitTag")->WorldPosition());
    EXPECT_EQ(ad->shows, 0);
    EXPECT_TRUE(CanBePickedUp("ToyBalloonTag"));
    AdSystem::Instance().SetActive(ad, true);
    FrameLoop::Step(31);  // locks look twice a second
    EXPECT_FALSE(CanBePickedUp("ToyBalloonTag"));
}

TEST_F(AdLocks, ADollWhoseDayIsOverLeavesHerSeatAlsoWhileItIsOutOfView) {
    Show("KitTag");
    Watch("KitTag", true);
    auto kit = LockOf("KitTag")->Owner().Above<ZDECharacterController>();
    auto seat =
        ZDUtilities::FindComponent<ZDSocket>([](auto& it) { return it.Path().ends_with("Attic/Saved/Armchair/Seat"); });
    Carry(kit->WorldPosition() + Vec2{0, 1}, seat->WorldPosition() + Vec2{0, 1});
    ASSERT_EQ(Kit::SocketOf(*kit), seat);
    auto drum = ZDUtilities::FindComponent<ZDDraggableObject>([](auto& it) { return it.Path().ends_with("/ToyDrum"); });
    kit->socketData.leftHand->Receive(drum, false);

    ZDCameraManager::Instance()->GoToRoom("Living", 0, 0);
    Wait(Date::Day);
    EXPECT_TRUE(kit->OwnedByMenu());
    EXPECT_EQ(seat->Count(), 0);
    EXPECT_TRUE(drum->Owner().Path().starts_with("Attic/")) << "nobody could take it out of a locked hand";
    EXPECT_TRUE(kit->socketData.outfit->FirstChild()) << "she keeps what she was built with";
    Show("KitTag");
    EXPECT_FALSE(CanBePickedUp("KitTag"));
}

TEST_F(AdLocks, OnlyWhoseDayIsOverLeavesTheBalloonsBasket) {
    Show("KitTag");
    Watch("KitTag", true);
    auto balloon = ZDUtilities::FindComponent<ZDCHotAirBalloon>();
    auto kit = LockOf("KitTag")->Owner().Above<ZDECharacterController>();
    auto mia = ZDUtilities::FindComponent<ZDECharacterController>([](auto& it) { return it.Owner().name == "Mia"; });
    ZDCameraManager::Instance()->GoToRoom("Living", 0.5f, 0);
    FrameLoop::Step(60);
    balloon->frontCharSocket->Receive(mia->DraggableObject(), false);
    ZDCameraManager::Instance()->GoToRoom("GPS", 1, 0);
    FrameLoop::Step(120);
    Carry(kit->WorldPosition() + Vec2{0, 1}, balloon->frontCharSocket->WorldPosition() + Vec2{0, 0.5f});
    ASSERT_EQ(Kit::SocketOf(*kit), balloon->charSocket);

    ZDCameraManager::Instance()->GoToRoom("Living", 0, 0);
    Wait(Date::Day);
    EXPECT_TRUE(kit->OwnedByMenu());
    ZDCameraManager::Instance()->GoToRoom("GPS", 1, 0);
    FrameLoop::Step(60);
    EXPECT_EQ(balloon->charSocket->DraggablesList(), std::vector{mia->DraggableObject()});
    EXPECT_EQ(Kit::SocketOf(*mia), balloon->charSocket);
}

TEST_F(AdLocks, AnExpiryRespectsWhatAnotherGameHasOpenedForGood) {
    Ref<ObjectUniqueTag> tag = LockOf("KitTag")->objectTag;
    std::string shared = Files::AppFiles() + "/UnlockTagsBehaviour/" + tag->GUID();
    PersistentUnlockTagsBehaviour::Instance()->Unlock(*tag, Date::Hour);
    EXPECT_EQ(Files::ReadAll(shared).size(), 8u);
    Files::Replace(shared, Bytes());
    Wait(Date::Day);
    EXPECT_TRUE(tag->IsUnlocked());
    PersistentUnlockTagsBehaviour::Instance()->Unlock(*tag, 0);
    EXPECT_EQ(Files::ReadAll(shared).size(), 0u) << "for good is never shortened";
    PersistentUnlockTagsBehaviour::Instance()->Lock(*tag);
    EXPECT_FALSE(Files::FileExists(shared));
}

TEST_F(AdLocks, TheHubGetsTheUnlocksThatItLacksAndKeepsItsOwn) {
    struct Hub : SimpleFileInterface {
        using SimpleFileInterface::SimpleFileInterface;
        bool IsHubService() const override { return true; }
    };
    Ref<ObjectUniqueTag> lacking = LockOf("KitTag")->objectTag, own = LockOf("PosterTag")->objectTag;
    for (const auto& tag : {lacking, own}) PersistentUnlockTagsBehaviour::Instance()->Unlock(*tag, Date::Hour);
    std::string inHub = folder + "/hub/UnlockTagsBehaviour/";
    Files::CreateFolder(inHub);
    Files::Replace(inHub + own->GUID(), Bytes());
    AppFileInterface::SetFileInterface(std::make_shared<Hub>(folder + "/hub"));
    FrameLoop::Step(2);
    EXPECT_EQ(Files::ReadAll(inHub + lacking->GUID()).size(), 8u);
    EXPECT_EQ(Files::ReadAll(inHub + own->GUID()).size(), 0u);
}

TEST_F(AdLocks, TreasuresThatWereSavedHiddenComeDownOnceTheirTagsAreOpen) {
    ZDGameManager::Instance()->ApplicationPause();
    for (const char* tag : {"KiteTag", "MusicBoxTag"})
        PersistentUnlockTagsBehaviour::Instance()->Unlock(*Assets::Load<ObjectUniqueTag>(tag));
    Restart();
    ZDCameraManager::Instance()->GoToRoom("Living", 0.5f, 0);
    FrameLoop::Step(120);
    for (auto [name, room] : {std::pair{"Kite", "Living/"}, {"MusicBox", "Attic/"}}) {
        auto thing = ZDUtilities::FindComponent<ZDDraggableObject>([&](auto& it) { return it.Owner().name == name; });
        EXPECT_LT(thing->WorldPositionY(), 3) << name;
        EXPECT_TRUE(thing->Path().starts_with(room)) << thing->Path();
    }
}

TEST_F(AdLocks, ADollThatGetsAnotherSuitLikeItsOwnDropsTheOldOne) {
    for (const auto& tag : ObjectUniqueTag::Database().GetObjects())
        PersistentUnlockTagsBehaviour::Instance()->Unlock(*tag, {});
    Restart();
    Show("SpaceSuitTag");
    Ref<ZDECharacterController> kit = LockOf("KitTag")->Owner().Above<ZDECharacterController>();
    Ref<ZDDraggableObject> old = kit->socketData.outfit->FirstChild();
    Ref<ZDDraggableObject> suit = LockOf("SpaceSuitTag")->Owner().Above<ZDDraggableObject>();
    Carry(suit->Physics()->DraggableCollider()->Bounds().center, kit->WorldPosition());
    EXPECT_EQ(kit->socketData.outfit->FirstChild(), suit);
    ASSERT_TRUE(old);
    EXPECT_TRUE(old->DoNotHaveASocketParent());

    LockOf("SpaceSuitTag")->objectTag->SetIsUnlocked(false);
    EXPECT_TRUE(suit->DoNotHaveASocketParent()) << "locked again, it is nobody's";
}
