#include "engine/render/order/DrawOrder.h"
#include <algorithm>
#include <functional>
#include <tuple>
#include "engine/core/Random.h"
#include "engine/render/order/SortingGroup.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class DrawOrder : public Stage {
protected:
    static SceneObject& Make(std::string name, SceneObject* parent = nullptr, int order = 0, float z = 0) {
        SceneObject& object = SceneObject::Create(std::move(name), parent);
        object.Place().SetPosition({0, 0, z});
        object.Add<SpriteRenderer>().sortingOrder = order;
        return object;
    }
    static engine::SortingGroup& Group(SceneObject& object, int order, int layer = 0) {
        auto& group = object.Add<engine::SortingGroup>();
        group.sortingOrder = order;
        group.sortingLayer = layer;
        return group;
    }
    /// Names from back to front, without the empty-named parents.
    static std::string Order() {
        std::vector<Ref<Renderer>> all;
        Scenes::All(all, Where::Loaded);
        std::erase_if(all, [](const Ref<Renderer>& r) { return engine::DrawOrder::NumberOf(*r) < 0; });
        engine::DrawOrder::Sort(all);
        std::string names;
        for (auto& renderer : all) names += renderer->Owner().name + " ";
        return names;
    }
};

TEST_F(DrawOrder, GroupsCountAsOne) {
    SceneObject &a = SceneObject::Create("a"), &b = SceneObject::Create("b");
    engine::SortingGroup& group = Group(a, 10);
    Group(b, 11);
    Make("A0", &a, 0), Make("A900", &a, 900), Make("B-5", &b, -5);
    EXPECT_EQ(Order(), "A0 A900 B-5 ");
    group.SetEnabled(false);
    EXPECT_EQ(Order(), "A0 B-5 A900 ");
    group.SetEnabled(true);
    EXPECT_EQ(Order(), "A0 A900 B-5 ");
    group.sortingOrder = 12;
    EXPECT_EQ(Order(), "B-5 A0 A900 ");
    group.sortingLayer = -1;  // no such layer: counts as the first
    EXPECT_EQ(Order(), "B-5 A0 A900 ");
}

TEST_F(DrawOrder, LayerThenOrderThenDepthThenTree) {
    Make("near", nullptr, 0, -0.05f), Make("far", nullptr, 0, -0.01f);
    SceneObject& parent = Make("plus", nullptr, 0, 0.f);
    Make("minus", nullptr, 0, -0.f), Make("child", &parent);
    Make("big", nullptr, 65535), Make("saved", nullptr, 32767), Make("back", nullptr, -1);
    auto& held = Make("held", nullptr, -100);
    held.Get<engine::SpriteRenderer>()->sortingLayer = 2;
    EXPECT_EQ(Order(), "back plus child minus far near saved big held ");

    held.Place().SetParent(&parent.Place());
    held.Get<engine::SpriteRenderer>()->sortingLayer = 0;
    held.Get<engine::SpriteRenderer>()->sortingOrder = 0;
    EXPECT_EQ(Order(), "back plus child held minus far near saved big ");
    held.Place().SetIndex(0);
    EXPECT_EQ(Order(), "back plus held child minus far near saved big ");
    parent.SetActive(false);
    EXPECT_EQ(Order(), "back minus far near saved big ");
}

TEST_F(DrawOrder, WornThingsUnderADisabledSocketGroup) {
    SceneObject& doll = SceneObject::Create("doll");
    Group(doll, 5);
    SceneObject &foot = SceneObject::Create("foot", &doll), &hand = SceneObject::Create("hand", &doll);
    Group(foot, 1).SetEnabled(false);
    SceneObject& shoe = Make("shoe", &foot, 3);
    Group(shoe, 60);
    Group(Make("glove", &hand, 3), 59);
    EXPECT_EQ(Order(), "glove shoe ");
    EXPECT_LT(engine::DrawOrder::LastNumberOf(hand.Place().Child("glove")->Owner()),
              engine::DrawOrder::LastNumberOf(shoe));
    EXPECT_EQ(engine::DrawOrder::LastNumberOf(foot), 0) << "the doll's group, and so its hindmost renderer";
}

/// The order is kept up to date piece by piece. It must be what sorting everything anew would give.
TEST_F(DrawOrder, SurvivesAnyChange) {
    Random chance(7);
    std::vector<Ref<SceneObject>> objects;
    auto any = [&]() -> SceneObject* {
        return objects.empty() ? nullptr : objects[chance.Below(0, static_cast<int>(objects.size()))].Get();
    };
    for (int i = 0; i < 3000; ++i) {
        SceneObject* object = any();
        if (!object || chance.Below(0, 4) == 0) {
            SceneObject& made = Make(std::to_string(i), chance.Below(0, 3) ? any() : nullptr, chance.Below(-1, 2));
            if (chance.Below(0, 3) == 0) Group(made, chance.Below(0, 3));
            objects.push_back(&made);
        } else {
            auto group = object->Get<engine::SortingGroup>();
            switch (chance.Below(0, 8)) {
            case 0: object->Place().SetPosition({0, 0, static_cast<float>(chance.Below(0, 3))}); break;
            case 1: object->Place().SetIndex(chance.Below(0, 3)); break;
            case 2: object->SetActive(!object->IsActive()); break;
            case 3:
                if (group) group->SetEnabled(!group->IsEnabled());
                break;
            case 4: object->Get<engine::SpriteRenderer>()->sortingOrder = chance.Below(0, 3); break;
            case 5:
                if (objects.size() > 60) DestroyNow(object);
                break;
            default: {
                SceneObject* above = any();
                bool isBelow = false;
                for (Transform* place = above ? &above->Place() : nullptr; place; place = place->Parent())
                    isBelow |= place == &object->Place();
                if (!isBelow) object->Place().SetParent(above ? &above->Place() : nullptr);
            }
            }
        }
        std::erase_if(objects, [](const Ref<SceneObject>& o) { return !o; });
        if (i % 7) continue;  // some changes come together

        // The plain way: each group's content sorted from scratch.
        std::string expected;
        std::function<void(const std::vector<SceneObject*>&, bool)> walk;
        struct Item {
            int order;
            float z;
            int tree;
            SceneObject* object;
            bool isGroup;
        };
        std::function<void(SceneObject&, std::vector<Item>&, bool)> collect =
            [&](SceneObject& o, std::vector<Item>& items, bool isTop) {
                if (!o.IsActive()) return;
                auto group = o.Get<engine::SortingGroup>();
                float z = o.Place().WorldPosition().z;
                if (!isTop && group && group->IsEnabled()) {
                    items.push_back({group->sortingOrder, -z, static_cast<int>(items.size()), &o, true});
                    return;
                }
                items.push_back(
                    {o.Get<engine::SpriteRenderer>()->sortingOrder, -z, static_cast<int>(items.size()), &o, false});
                for (Transform* child : o.Place().Children()) collect(child->Owner(), items, false);
            };
        std::function<void(std::vector<Item>&)> write = [&](std::vector<Item>& items) {
            std::ranges::sort(items, [](const Item& a, const Item& b) {
                return std::tie(a.order, a.z, a.tree) < std::tie(b.order, b.z, b.tree);
            });
            for (Item& item : items) {
                if (!item.isGroup) {
                    expected += item.object->name + " ";
                    continue;
                }
                std::vector<Item> inside;
                collect(*item.object, inside, true);
                write(inside);
            }
        };
        std::vector<Item> items;
        for (SceneObject* root : Scenes::Active().Roots())
            if (root != &camera.Owner()) collect(*root, items, false);
        write(items);
        ASSERT_EQ(Order(), expected) << "after change " << i;
    }
}

}
