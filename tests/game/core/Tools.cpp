#include <cmath>
#include "engine/physics/Physics.h"
#include "engine/render/order/SortingGroup.h"
#include "game/core/identifiers/RComponent.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/MoveToTarget.h"
#include "game/core/sockets/ZDTagsDefinitions.h"
#include "game/core/utilities/ConvexHull.h"
#include "game/core/utilities/FrontEndUtils.h"
#include "game/core/utilities/GraphCollection.h"
#include "game/core/utilities/PolyNavigation.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDCVelmiraEaseTypes.h"
#include "game/core/utilities/ZDUtilities.h"
#include "tests/game/Playroom.h"

using Tools = Playroom;

TEST_F(Tools, OrderByHeight) {
    for (auto [y, order] : {std::pair{-0.5f, 31000}, {0.f, 30996}, {5.f, 15496}})
        EXPECT_EQ(ZDUtilities::GetOrderByY(y), order) << y;
    EXPECT_EQ(ZDUtilities::Hash(""), 23u);
    EXPECT_EQ(ZDUtilities::Hash("a"), 810u);
}

// What is drawn in front is what a finger takes.
TEST_F(Tools, TellWhatIsInFront) {
    auto group = [&](int order, float z, SceneObject* parent = nullptr) -> SortingGroup& {
        SceneObject& object = SceneObject::Create("Group", parent ? parent : root);
        object.Place().SetPosition({0, 0, z});
        auto& group = object.Add<SortingGroup>();
        group.sortingOrder = order;
        return group;
    };
    SortingGroup &low = group(1, 0), &high = group(2, 0), &near = group(1, -1);
    SortingGroup &highInLow = group(100, 0, &low.Owner()), &alike = group(1, 0);
    struct Case {
        SortingGroup &a, &b;
        bool aInFront, bInFront;
    };
    for (const Case& each : {Case{high, low, true, false},
                             {near, low, true, false},
                             {high, near, true, false},
                             {highInLow, low, true, false},
                             {highInLow, high, false, true},
                             {alike, low, false, false}}) {
        EXPECT_EQ(RenderUtilities::IsAInFront(each.a, each.b), each.aInFront);
        EXPECT_EQ(RenderUtilities::IsAInFront(each.b, each.a), each.bInFront);
    }
}

TEST_F(Tools, PlaceAndMirror) {
    ZDDraggableObject& thing = Thing("Thing", 25, 0);
    thing.SetWorldPosition({NAN, 5});
    EXPECT_EQ(thing.WorldPositionX(), 25);
    thing.SetMirrorAngle(180);
    thing.SetWorldRotation(30);
    EXPECT_NEAR(thing.MirrorAngle(), 0, 1e-3f);
    EXPECT_NEAR(thing.LocalRotation(), 30, 1e-3f);

    thing.Place().SetScale({2, 3, 5});
    for (auto [flip, x, y] : {std::tuple{FlipDirection::FlipX, -2.f, 3.f},
                              {FlipDirection::FlipY, -2.f, -3.f},
                              {FlipDirection::None, 2.f, 3.f},
                              {FlipDirection::Both, -2.f, -3.f}}) {
        thing.Sprites()->SetMirror(flip);
        EXPECT_EQ(thing.Place().Scale(), (Vec3{x, y, 1}));
    }
}

TEST_F(Tools, FindOutlinesAndWays) {
    const std::vector<Vec2> square{{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    EXPECT_EQ(ConvexHull::MakeConvexHull({{0.5f, 0.5f}, {1, 1}, {0, 0}, {1, 0}, {0, 1}, {1, 1}}), square);
    EXPECT_EQ(ConvexHull::MakeConvexHull({{3, 2}, {1, 1}}), (std::vector<Vec2>{{1, 1}, {3, 2}}));
    for (auto [x, y, angle] : {std::tuple{1, 0, 0}, {0, 1, 90}, {-1, 0, 180}, {0, -1, 270}, {1, 1, 45}, {0, 0, 3600}})
        EXPECT_NEAR(ConvexHull::AngleValue(0, 0, float(x), float(y)), float(angle), 1e-4f);
    EXPECT_EQ(FrontEndUtils::GetInterstitialPosition({0, 0, 5}, {10, 10, 5}), (Vec3{3, 0, 0}));

    GraphNode<char> a('A'), b('B'), c('C'), alone('D');
    a.AddNeighbour(b, 2), b.AddNeighbour(c, 3), a.AddNeighbour(c, 10);
    Dijkstra<char> net({&a, &b, &c, &alone});
    EXPECT_EQ(net.FindShortestPathBetween(a, c), (std::vector{&a, &b, &c}));
    EXPECT_EQ(net.FindShortestPathBetween(a, a), (std::vector{&a}));
    EXPECT_TRUE(net.FindShortestPathBetween(a, alone).empty());
}

TEST_F(Tools, SearchSortedListsAndScenes) {
    using Entry = std::pair<int, char>;
    auto byNumber = [](const Entry& a, const Entry& b) { return a.first < b.first; };
    std::vector<Entry> list{{1, 'b'}, {2, 'a'}, {2, 'b'}, {2, 'b'}, {3, 'b'}};
    EXPECT_EQ(ZDUtilities::BinarySearchRange(list, {2, 0}, byNumber),
              (std::vector<Entry>{{2, 'b'}, {2, 'a'}, {2, 'b'}}))
        << "the middle of the list, what lies before it, what lies behind";
    EXPECT_TRUE(ZDUtilities::BinarySearchRange(list, {4, 0}, byNumber).empty());
    ZDUtilities::BinarySearchRemove(
        list, {2, 0}, byNumber, [](const Entry& each) { return each.second == 'b'; }, true);
    EXPECT_EQ(list, (std::vector<Entry>{{1, 'b'}, {2, 'a'}, {2, 'b'}, {3, 'b'}}));
    ZDUtilities::BinarySearchRemove(list, {2, 0}, byNumber);
    EXPECT_EQ(list, (std::vector<Entry>{{1, 'b'}, {3, 'b'}}));

    ZDDraggableObject& hidden = SleepingThing("Hidden", 25, 0);
    Thing("Shown", 27, 0);
    std::string names;
    ZDUtilities::LoopTrough<ZDDraggableObject>(Scenes::Active(), [&](auto& each) { names += each.Owner().name; });
    EXPECT_EQ(names, "HiddenShown");
    EXPECT_EQ(ZDUtilities::FindComponentOfType<ZDDraggableObject>(Scenes::Active()).Get(), &hidden);
}

TEST_F(Tools, KeepAPointInItsRegion) {
    SceneObject& water = Asleep("Water");
    water.SetLayer(PhysicsLayer::L_DRIVABLE_ZONE);
    water.Add<PolygonCollider>().SetPaths({{{30, 2}, {40, 2}, {40, 8}, {30, 8}}});
    water.SetActive(true);
    LayerMask layer = LayerMask::Of(PhysicsLayer::L_DRIVABLE_ZONE);
    struct Case {
        Vec2 from, to, reached;
    };
    for (const Case& each :
         {Case{{35, 5}, {38, 5}, {38, 5}}, {{35, 5}, {45, 5}, {40, 5}}, {{39.95f, 5}, {40.05f, 5}, {40.05f, 5}}}) {
        RayHit hit = PolyNavigation::GetLimitedDestinationInPolygon(each.to, each.from, layer, false);
        EXPECT_NEAR(hit.point.x, each.reached.x, 0.02f);
        EXPECT_NEAR(hit.point.y, each.reached.y, 0.02f);
    }
    RayHit edge = PolyNavigation::GetLimitedDestinationInPolygon({45, 9}, {39.9f, 5}, layer, false);
    Vec2 slid = PolyNavigation::GetSlidedDestinationInPolygon({39.9f, 5}, edge, 1, 0.1f, 0.5f, layer, false);
    EXPECT_NEAR(slid.x, 39.9f, 1e-3f);
    EXPECT_GT(std::abs(slid.y - 5), 0.01f) << "it slides along the edge";
}

TEST_F(Tools, EaseFromEndToEnd) {
    using namespace ZDCVelmiraEaseTypes;
    using Curve = float (*)(float, float, float, float);
    const Curve exact[] = {LinearTween,   EaseInQuad,     EaseOutQuad,    EaseInOutQuad, EaseInCubic,
                           EaseOutCubic,  EaseInOutCubic, EaseInQuart,    EaseOutQuart,  EaseInOutQuart,
                           EseInQuint,    EaseOutQuint,   EaseInOutQuint, EaseInSine,    EaseOutSine,
                           EaseInOutSine, EaseInCirc,     EaseOutCirc,    EaseInOutCirc};
    for (Curve curve : exact) {
        EXPECT_NEAR(curve(0, 5, 4, 2), 5, 1e-5f);
        EXPECT_NEAR(curve(2, 5, 4, 2), 9, 1e-5f);
    }
    for (Curve curve :
         {EaseInOutQuad, EaseInOutCubic, EaseInOutQuart, EaseInOutQuint, EaseInOutSine, EaseInOutCirc, EaseInOutExpo})
        EXPECT_NEAR(curve(1, 5, 4, 2), 7, 1e-5f);
    EXPECT_FLOAT_EQ(EaseInExpo(0, 0, 1024, 1), 1);
    EXPECT_FLOAT_EQ(EaseOutExpo(1, 0, 1024, 1), 1023);
    EXPECT_FLOAT_EQ(EaseInOutExpo(0, 0, 2048, 1), 1);
}

TEST_F(Tools, MoveToAPlace) {
    struct Counter : Tracked {
        int times = 0;
        void Count() { ++times; }
    } counter;
    auto& mover = SceneObject::Create("Mover", root).Add<MoveToTarget>();
    mover.TargetPosition = {1, 0, 0};
    mover.MoveSpeed = 30;  // half a unit a frame
    mover.ReachedTarget.Add(&counter, &Counter::Count);
    Step(1);
    EXPECT_NEAR(mover.WorldPositionX(), 0.5f, 1e-4f);
    Step(3);
    EXPECT_NEAR(mover.WorldPositionX(), 1, 1e-4f);
    EXPECT_EQ(counter.times, 2);
    mover.TargetPosition.z = 7;  // depth does not count
    Step(1);
    EXPECT_EQ(mover.WorldPositionZ(), 0);
    EXPECT_EQ(counter.times, 3);
}

// References by number find their objects again after a load; the first of two with one number counts.
TEST_F(Tools, BindSavedReferences) {
    ZDDraggableObject &first = Thing("First", 25, 0), &second = Thing("Second", 27, 0);
    first.Owner().Get<ZDIdentifier>()->ID = second.Owner().Get<ZDIdentifier>()->ID = 4711;
    RComponent component(&second);
    component.BeforeWrite();
    RSceneObject object;
    object.ObjectID = 4711;
    EXPECT_EQ(component.GetTarget<ZDDraggableObject>().Get(), &second);
    IdentifierDictionary all = ZDIdentifier::GetIdentifierDictionary();
    RComponent::AssignAllComponents(all);
    RSceneObject::AssignAllSceneObjects(all);
    EXPECT_EQ(component.GetTarget<ZDDraggableObject>().Get(), &first);
    EXPECT_EQ(object.Target().Get(), &first.Owner());
    EXPECT_FALSE(all.contains(0));
}

TEST_F(Tools, KnowTheDefaultTags) {
    auto& tags = static_cast<ZDTagsDefinitions&>(Assets::Create(TypeOf<ZDTagsDefinitions>()));
    tags.UpdateDefault();
    ASSERT_EQ(tags.categories.size(), 2u);
    EXPECT_EQ(tags.categories[0].socketTypes.size(), 16u);
    EXPECT_EQ(tags.categories[1].socketTypes.size(), 2u);
    tags.categories.pop_back();
    tags.UpdateDefault();
    EXPECT_EQ(tags.categories.size(), 1u);
    EXPECT_EQ(tags.GetDefault().size(), 1u);
    struct Case {
        const char* name;
        bool equal;
    };
    for (const Case& each : {Case{"Default\\CharHat", true}, {"default\\CharHat", false}, {"CharHat", false}})
        EXPECT_EQ(SensitiveType{each.name}.IsEqual(DefaultSocketTags::CharHat), each.equal);
    EXPECT_EQ(ZDSocketTag({"Pets\\PetWearHats"}, {}).ToString(), "Pets-PetWearHats");
}
