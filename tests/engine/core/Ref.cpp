#include <gtest/gtest.h>
#include "engine/core/NoneError.h"
#include "engine/core/TypeBuilder.h"

using namespace engine;

namespace {
struct ICanRing {
    virtual int Ring() = 0;

protected:
    ~ICanRing() = default;
};

class Bell : public Object, public ICanRing {
public:
    int rings = 0;
    int Ring() override { return ++rings; }
    using Object::ReturnAs;
    using Tracked::Die;

    static void Describe(TypeBuilder<Bell>& type) {
        type.Name("Tests", "Tests.Bell");
        type.Base<Object, ICanRing>();
    }
};
}
template struct Registered<Bell>;

TEST(Ref, IsNoneOnceTheTargetDied) {
    Bell bell;
    int32_t id = bell.Id();
    Ref<Bell> ref = &bell;
    Ref<ICanRing> view = ref;
    EXPECT_EQ(view->Ring(), 1);
    EXPECT_EQ(Object::Find(id), &bell);

    bell.Die();  // its memory is still there
    EXPECT_FALSE(bell.IsAlive());
    EXPECT_EQ(ref, nullptr);
    EXPECT_EQ(view, Ref<ICanRing>());
    EXPECT_EQ(Object::Find(id), nullptr);
    EXPECT_EQ(ref.Id(), id);
    try {
        ref->Ring();
        FAIL();
    } catch (const NoneError& error) {
        EXPECT_STREQ(error.what(), "Bell is none");
    }
    EXPECT_THROW(view->Ring(), NoneError);
}

TEST(Ref, DoesNotTakeTheNextInTheSlot) {
    auto first = std::make_unique<Bell>();
    Ref<Bell> ref = first.get();
    first.reset();
    std::vector<std::unique_ptr<Bell>> others;
    for (int i = 0; i < 100; ++i) others.push_back(std::make_unique<Bell>());  // one of them has the slot
    EXPECT_EQ(ref, nullptr);
    for (auto& other : others) EXPECT_NE(other->Id(), ref.Id());
}

TEST(Ref, ReturnedAssetKeepsItsIdButRevivesNoReference) {
    auto first = std::make_unique<Bell>();
    int32_t id = first->Id();
    Ref<Bell> old = first.get();
    first->Die();
    Bell again;
    again.ReturnAs(id);
    first.reset();  // the old memory goes later
    EXPECT_EQ(again.Id(), id);
    EXPECT_EQ(Object::Find(id), &again);
    EXPECT_EQ(old, nullptr);
    EXPECT_EQ(Ref<Bell>(&again)->Ring(), 1);
}

TEST(Ref, CastsToInterfacesAndBasesOnly) {
    Bell bell;
    EXPECT_EQ(As<ICanRing>(&bell)->Ring(), 1);
    EXPECT_EQ(As<Object>(&bell), &bell);
    EXPECT_EQ(As<ICanRing>(nullptr), nullptr);
    Object& object = bell;
    EXPECT_EQ(As<Bell>(&object), &bell);
}
