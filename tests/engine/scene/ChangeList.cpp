#include "engine/scene/ChangeList.h"
#include <algorithm>
#include <functional>
#include <gtest/gtest.h>
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/Steps.h"

namespace engine::tests {

class ChangeList : public testing::Test {
protected:
    void TearDown() override { Steps::DestroyEverything(); }

    static std::string Taken(engine::ChangeList& list) {
        std::string names;
        list.Take([&](SceneObject& object) { names += object.name; });
        std::ranges::sort(names);
        return names;
    }
};

TEST_F(ChangeList, HearsEveryChangeOnce) {
    SceneObject& a = SceneObject::Create("a");
    SceneObject& b = SceneObject::Create("b", &a);
    SceneObject& c = SceneObject::Create("c", &b);
    SceneObject& d = SceneObject::Create("d");
    engine::ChangeList physics, drawing;
    for (SceneObject* object : {&a, &c, &d}) physics.Watch(*object);
    drawing.Watch(c);
    EXPECT_EQ(Taken(physics), "acd");
    EXPECT_EQ(Taken(drawing), "c");
    EXPECT_EQ(Taken(physics), "");

    struct {
        const char* what;
        std::function<void()> change;
        std::string reaches;
    } cases[] = {
        {"place",
         [&] {
             a.Place().SetPosition({1, 2});
         },
         "ac"},
        {"twice",
         [&] {
             c.Place().SetPosition({1, 2}), c.Place().WorldPosition(), b.Place().SetAngles({0, 0, 3});
         },
         "c"},
        {"activity", [&] { b.SetActive(false); }, "c"},
        {"layer", [&] { c.SetLayer(4); }, "c"},
        {"parent", [&] { b.Place().SetParent(&d.Place()); }, "c"},
        {"siblings", [&] { d.Place().SetIndex(0); }, "cd"},
        {"the same again",
         [&] {
             d.Place().SetIndex(0), d.SetLayer(0), b.SetActive(false), a.Place().SetPosition({1, 2});
         },
         ""},
    };
    for (auto& [what, change, reaches] : cases) {
        change();
        EXPECT_EQ(Taken(physics), reaches) << what;
        EXPECT_EQ(Taken(drawing), reaches.find('c') == reaches.npos ? "" : "c") << what;
    }

    physics.Watch(c);  // two colliders on one object
    physics.Unwatch(c);
    c.Place().SetPosition({});
    EXPECT_EQ(Taken(physics), "c");
    physics.Unwatch(c);
    c.Place().SetPosition({5, 5});
    EXPECT_EQ(Taken(physics), "");
    EXPECT_EQ(Taken(drawing), "c");
    c.Place().SetPosition({});
    DestroyNow(&c);
    EXPECT_EQ(Taken(drawing), "");
}

}
