#include "engine/core/Log.h"
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "game/menus/stores/KidsMapStoreHelper.h"
#include "game/menus/travel/ZDCHotAirBalloon.h"
#include "tests/game/Playroom.h"

// Whole trips are played by tests/play/travel/trips.py.
class Travel : public Playroom {
protected:
    struct Said : Tracked {
        std::string last;

        Said() { Log::OnLine.Add(this, &Said::Note); }
        void Note(const LogLine& line) { last = line.text; }
    };

    void TearDown() override {
        App::isDriven = false;
        Device::Current().packages.clear();
        Playroom::TearDown();
    }

    ZDSocket& Bag() {
        ZDSocket& bag = SleepingSocket("Bag", {30, 4});
        bag.maxAcceptedItems = -1;
        bag.SetActive(true);
        SceneObject::Create("Balloon", root).Add<ZDCHotAirBalloon>().bagSocket = &bag;
        Step(2);
        return bag;
    }

    ZDDraggableObject& PutInto(ZDSocket& socket, int contents = 0, Vec2 size = {1, 1}) {
        ZDDraggableObject& thing = Thing("Thing", 30, 4, size);
        thing.socketTags.emplace_back().socketTag = socket.socketTag;
        if (contents > 0) {
            ZDSocket& backpack = SleepingSocket("Backpack", {30, 4}, {1, 1}, "Miscs\\Backpack");
            backpack.maxAcceptedItems = -1;
            backpack.Place().SetParent(&thing.Place());
            backpack.SetActive(true);
            while (backpack.Count() < contents) PutInto(backpack);
        }
        Step();
        EXPECT_TRUE(socket.Receive(&thing));
        return thing;
    }
};

TEST_F(Travel, TheBagWeighsBackpacksWithTheirContentsAndThrowsOutTheOldest) {
    ZDSocket& bag = Bag();
    ZDDraggableObject &first = PutInto(bag), &second = PutInto(bag), &backpack = PutInto(bag, 2);
    PutInto(bag, 1);
    Step(40);
    EXPECT_EQ(bag.Count(), 4);
    Ref<ZDDraggableObject> inside = backpack.Owner().Below<ZDSocket>()->FirstChild();
    EXPECT_FALSE(inside->Physics()->Simulated());

    PutInto(bag);
    Step(34);
    EXPECT_FALSE(first.HaveASocketParent());
    EXPECT_GT(first.Physics()->Velocity().y, 5);
    EXPECT_TRUE(second.HaveASocketParent());
    bag.Remove(&backpack);
    EXPECT_TRUE(inside->Physics()->Simulated());
}

TEST_F(Travel, ThingsShrinkToFitTheBagAndAnimalsDoNotStay) {
    ZDSocket& bag = Bag();
    ZDDraggableObject& tall = PutInto(bag, 0, {1, 4});
    EXPECT_FLOAT_EQ(tall.Scale().y, 0.5f);
    EXPECT_FLOAT_EQ(PutInto(bag).Scale().y, 1);
    bag.Remove(&tall);
    EXPECT_FLOAT_EQ(tall.Scale().y, 1);
    tall.Owner().tag = "Animal";
    bag.Receive(&tall);
    EXPECT_FALSE(tall.HaveASocketParent());
}

TEST_F(Travel, EachStoreKnowsAnAppInItsOwnWay) {
    using enum StoreEdition;
    struct Case {
        StoreEdition edition;
        std::string knownAs, page;
    };
    App::isDriven = true;
    for (const auto& [edition, knownAs, page] : {Case{GoogleFree, "app", "Opened the store page of app"},
                                                 {ApplePaid, "scheme", "Opened the store page of 42"},
                                                 {AmazonFree, "app", "Opened https://www.amazon.com/dp/42"},
                                                 {HuaweiFree, "app", "Opened https://appgallery.huawei.com/app/42"},
                                                 {AmazonKids, "app", ""}}) {
        auto& helper = SceneObject::Create("Entry", root).Add<MapStoreHelper>();
        helper.edition = edition, helper.appIdentifier = "app", helper.storeId = "42", helper.urlScheme = "scheme";
        Device::Current().packages = {knownAs};
        EXPECT_TRUE(helper.IsMapGameInstalled());
        Said said;
        helper.OpenStoreLink();
        EXPECT_EQ(said.last, page);
        EXPECT_EQ(bool(StoreListing::Select<IVelmiraMapStoreHelper>(helper.Owner())), edition == GoogleFree);
    }
}

TEST_F(Travel, TheKidsEditionClosesTheEntryOfAMissingApp) {
    auto& helper = SceneObject::Create("Entry", root).Add<KidsMapStoreHelper>();
    helper.appIdentifier = "app";
    helper.gameButton = &helper.Owner().Add<Button>();
    helper.mapPart = &SceneObject::Create("Part", root);
    for (bool isInstalled : {false, true}) {
        if (isInstalled) Device::Current().packages = {"app"};
        helper.UpdateMap();
        EXPECT_EQ(helper.gameButton->interactable, isInstalled);
        EXPECT_EQ(helper.mapPart->IsActive(), isInstalled);
    }
}
