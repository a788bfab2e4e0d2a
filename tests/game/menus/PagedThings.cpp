#include "engine/scene/frame/Steps.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/menus/flying/UISatellite.h"
#include "game/menus/flying/UISatelliteManager.h"
#include "game/menus/lists/ZDEScrollableObjectList.h"
#include "tests/game/Playroom.h"

class PagedThings : public Playroom {
protected:
    std::vector<Ref<SceneObject>> things;

    /// Of things named "a", "b"..., of which the list shows "a" first.
    ZDEScrollableObjectList& SleepingList(int count) {
        auto& list = Asleep("List").Add<ZDEScrollableObjectList>();
        list.objectsParent = &SceneObject::Create("Things", &list.Owner());
        list.pause = 0;
        things.clear();
        for (int i = count; i-- > 0;)
            things.insert(things.begin(),
                          &SceneObject::Create(std::string(1, static_cast<char>('a' + i)), list.objectsParent));
        return list;
    }
    std::string Shown() {
        Step(60);
        std::string names;
        for (const auto& thing : things)
            if (thing->Place().WorldPosition().y < 100) names += thing->name;
        return names;
    }
};

TEST_F(PagedThings, PagesAndColumnsEndOrWrapAround) {
    struct Case {
        int count;
        bool byPage, loop;
        std::string presses, shown;
    };
    const Case cases[] = {
        {6, true, false, "<>>", "abcd abcd ef ef"},
        {6, true, true, "<>", "abcd ef abcd"},
        {4, false, false, ">>>", "ab bc cd cd"},
        {4, false, true, "<>", "ab cd ab"},
        {1, false, false, ">", " "},
        {0, true, true, "<", " "},
    };
    for (const Case& test : cases) {
        auto& list = SleepingList(test.count);
        list.scrollEntirePage = test.byPage, list.loop = test.loop, list.rowsPerPage = test.byPage ? 2 : 1;
        list.SetActive(true);
        std::string shown = Shown();
        for (char press : test.presses) {
            press == '>' ? list.ShowNext(nullptr, {}) : list.ShowPrevious(nullptr, {});
            shown += " " + Shown();
        }
        EXPECT_EQ(shown, test.shown) << test.count << " " << test.presses;
    }
}

TEST_F(PagedThings, APageSlidesInFromTheSideItComesFromAndTemplatesTakeTurns) {
    using enum ZDEScrollableObjectList::enumSlideType;
    struct Case {
        ZDEScrollableObjectList::enumSlideType slide;
        bool oneWay;
        Vec2 from;
    };
    for (const Case& test :
         {Case{Horizontal, false, {-4, 0}}, {HorizontalLerp, true, {4, 0}}, {VerticalLerp, false, {0, -4}}}) {
        auto& list = SleepingList(2);
        list.colsPerPage = list.rowsPerPage = list.currentPage = 1;
        list.slideIn = list.slideOut = test.slide, list.monoDirection = test.oneWay, list.slideSpeed = 6;
        list.templateUsage = ZDEScrollableObjectList::enumTemplateUsage::Sequential;
        list.templates = {&SceneObject::Create("Round", root), &SceneObject::Create("Square", root)};
        list.SetActive(true);
        EXPECT_EQ(Shown(), "b");
        EXPECT_TRUE(things[0]->Place().Parent()->Child("Square(Clone)"));
        EXPECT_TRUE(things[1]->Place().Parent()->Child("Round(Clone)"));

        list.ShowPrevious(nullptr, {});
        Step();
        EXPECT_LT((Vec2(things[0]->Place().Parent()->Position()) - test.from).Length(), 0.5f);
        Step(60);
        EXPECT_EQ(Shown(), "a");
        EXPECT_TRUE(list.DoShow());
    }
}

TEST_F(PagedThings, ASaveFindsTheDesignersOrderAndLeavesThePageOpen) {
    auto& list = SleepingList(6);
    list.SetActive(true);
    Shown();
    list.ShowNext(nullptr, {});
    things[4]->Place().SetParent(&root->Place());  // as a finger would take it

    ZDSharing::Instance().onBeforeSave.Raise();
    std::string saved;
    for (const Transform* child : list.objectsParent->Place().Children()) saved += child->Owner().name;
    EXPECT_EQ(saved, "fdcba");
    ZDSharing::Instance().onAfterSave.Raise();
    things[4]->Place().SetWorldPosition({0, 500, 0});
    EXPECT_EQ(Shown(), "f");
    ZDSharing::Instance().onAfterLoad.Raise();
    EXPECT_EQ(Shown(), "f");
}

TEST_F(PagedThings, FlyingIconsGoSidewaysFirstThenArriveInTurnAndAPauseEndsThem) {
    auto& icon = SceneObject::Create("Icon", root).Add<UISatellite>();
    SceneObject &layer = SceneObject::Create("Layer", root), &bar = SceneObject::Create("Bar", root);
    auto& manager = layer.Add<UISatelliteManager>();
    bar.Place().SetPosition({10, 8, 0});
    const auto& flying = layer.Place().Children();

    manager.SpawnSatellites(&icon, 5, {}, nullptr, 0.2f, 1);
    EXPECT_TRUE(flying.empty()) << "it has no target yet";
    manager.targets = {{&icon, &bar.Place()}};
    manager.SpawnSatellites(&icon, 5, {}, nullptr, 0.2f, 1);
    Step(30);
    EXPECT_NEAR(flying.front()->WorldPosition().x, 3, 0.25);
    EXPECT_NEAR(flying.front()->WorldPosition().y, 0, 0.25);
    Step(33);
    EXPECT_FALSE(manager.IsSpawning());
    EXPECT_EQ(flying.size(), 4u);
    Steps::Focus(true);
    Step();
    EXPECT_TRUE(flying.empty());
}
