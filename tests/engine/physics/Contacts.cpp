#include <functional>
#include <gtest/gtest.h>
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/physics/ContactReceiver.h"
#include "engine/physics/Layers.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/scene/Assets.h"
#include "engine/scene/frame/Phases.h"
#include "tests/engine/physics/Room.h"

namespace engine::tests {

static std::string heardContacts;

/// Notes its reports: the mark of the receiver, what it is, and the name of the other object.
class ContactEar : public Component, public ContactReceiver {
public:
    std::string mark;
    std::function<void(Collider&)> then;

    void TriggerBegan(Collider&, Collider& other) override { Hear("+", other); }
    void TriggerStays(Collider&, Collider& other) override { Hear("=", other); }
    void TriggerEnded(Collider&, Collider& other) override { Hear("-", other); }
    void CollisionBegan(const Collision& collision) override { Hear("!", collision.other); }
    void CollisionStays(const Collision& collision) override {
        Hear(collision.points.empty() ? "no points " : "_", collision.other);
    }

private:
    void Hear(const char* what, Collider& other) {
        heardContacts += (heardContacts.empty() ? "" : " ") + mark + what + other.Owner().name;
        if (then) then(other);
    }
    static void Describe(TypeBuilder<ContactEar>& type) {
        type.Name("Tests", "ContactEar");
        type.Base<Component, ContactReceiver>();
    }
    friend TypeAccess;
};

static std::string NextContacts() {
    heardContacts.clear();
    Phases::Simulate();
    return heardContacts;
}

static ContactEar& Listen(Component& component, std::string mark = "") {
    auto& ear = component.Owner().Add<ContactEar>();
    ear.mark = std::move(mark);
    return ear;
}

static BoxCollider& Named(BoxCollider& box, std::string name, bool trigger = false) {
    box.Owner().name = std::move(name);
    box.SetTrigger(trigger);
    return box;
}

TEST(Contacts, TriggerIsPassedByWhateverMoves) {
    Room room;
    Named(room.Box({2, 0}, {2, 1}), "Area", true);
    BoxCollider& thing = Named(room.Box({0, 0}, {0.5f, 0.5f}), "Thing");  // no body at all
    Listen(thing);
    std::string all;
    for (int i = 0; i <= 8; ++i) {
        thing.Place().SetPosition({static_cast<float>(i) * 0.5f, 0, 0});
        all += NextContacts() + ",";
    }
    EXPECT_EQ(all, ",,+Area,=Area,=Area,=Area,=Area,-Area,,");
}

TEST(Contacts, OffForAnInstantBeginsAnew) {
    for (int how = 0; how < 4; ++how) {
        Room room;
        Named(room.Box({0, 0}), "Area", true);
        SceneObject& object = room.Object({0, 0});
        Body& body = object.Add<Body>();
        body.SetBodyType(BodyType::Kinematic);
        BoxCollider& thing = Named(room.Box({0, 0}, {1, 1}, &object), "Thing");
        Listen(thing);
        EXPECT_EQ(NextContacts(), "+Area");
        EXPECT_EQ(NextContacts(), "=Area");
        if (how == 0) thing.SetEnabled(false), thing.SetEnabled(true);
        if (how == 1) object.SetActive(false), object.SetActive(true);
        if (how == 2) body.SetSimulated(false), body.SetSimulated(true);
        if (how == 3) thing.Owner().SetLayer(5), thing.Owner().SetLayer(0);
        EXPECT_EQ(NextContacts(), how == 3 ? "=Area" : "-Area +Area") << how;
        EXPECT_EQ(NextContacts(), "=Area");
        thing.SetEnabled(false);
        EXPECT_EQ(NextContacts(), "-Area");
    }
}

TEST(Contacts, OneReportForManyPieces) {
    Room room;
    PolygonCollider& comb =
        room.Polygon({{0, 0}, {9, 0}, {9, 4}, {8, 4}, {8, 1}, {5, 1}, {5, 4}, {4, 4}, {4, 1}, {1, 1}, {1, 4}, {0, 4}});
    comb.Owner().name = "Comb";
    BoxCollider& box = room.Box({4.5f, 4.5f}, {9, 1});
    box.Owner().Add<Body>();
    Listen(box);
    EXPECT_EQ(NextContacts(), "!Comb");
    EXPECT_EQ(NextContacts(), "_Comb");
    for (int i = 0; i < 25; ++i) ASSERT_EQ(NextContacts(), "_Comb");
    box.SetSize({8.9f, 1});
    EXPECT_EQ(NextContacts(), "_Comb");
}

// A room full of things at rest costs nothing.
TEST(Contacts, NobodyHearsOfWhatRests) {
    Room room;
    room.Floor().Owner().name = "Floor";
    Named(room.Box({0, 0.5f}, {3, 1}), "Area", true);
    BoxCollider& box = room.Box({0, 0.52f});
    Body& body = box.Owner().Add<Body>();
    Listen(box);
    EXPECT_EQ(NextContacts(), "+Area !Floor");
    for (int i = 0; i < 25; ++i) NextContacts();
    EXPECT_EQ(heardContacts, "=Area _Floor");
    for (int i = 0; i < 100; ++i) NextContacts();
    EXPECT_EQ(heardContacts, "");
    body.SetVelocity({1, 0});
    EXPECT_EQ(NextContacts(), "=Area _Floor");
}

TEST(Contacts, SpeedIsThatAfterTheBounce) {
    Room room;
    room.Floor().Owner().name = "Floor";
    auto& rubber = static_cast<PhysicsMaterial&>(Assets::Create(TypeOf<PhysicsMaterial>()));
    rubber.bounciness = 0.5f;
    CircleCollider& ball = room.Circle({0, 3}, 0.5f);
    ball.material = &rubber;
    Body& body = ball.Owner().Add<Body>();
    float speed = 0;
    Listen(ball).then = [&](Collider&) {
        if (speed == 0) speed = body.Velocity().y;
    };
    for (int i = 0; i < 60 && speed == 0; ++i) NextContacts();
    EXPECT_GT(speed, 2);
    EXPECT_EQ(heardContacts, "!Floor");
    DestroyNow(&rubber);
}

TEST(Contacts, BothSidesAndTheirBodiesHear) {
    Room room;
    SceneObject& doll = room.Object({0, 0});
    doll.name = "Doll";
    doll.Add<Body>().SetBodyType(BodyType::Kinematic);
    BoxCollider& hand = Named(room.Box({0, 0}, {1, 1}, &doll), "Hand", true);
    Named(room.Box({0, 0}, {1, 1}, &doll), "Foot");  // of the same body
    BoxCollider& cup = Named(room.Box({0.5f, 0}), "Cup");
    Listen(cup, "cup");
    Listen(doll.Place(), "doll");
    ContactEar& ear = Listen(hand, "hand");
    EXPECT_EQ(NextContacts(), "hand+Cup doll+Cup cup+Hand");
    ear.SetEnabled(false);
    EXPECT_EQ(NextContacts(), "doll=Cup cup=Hand");
    Listen(cup, "late").mark = "late";  // one that comes later hears the rest
    EXPECT_EQ(NextContacts(), "doll=Cup cup=Hand late=Hand");
}

TEST(Contacts, HandlersMayDestroyAndThrow) {
    Room room;
    BoxCollider &a = Named(room.Box({0, 0}), "A", true), &b = Named(room.Box({0, 0}), "B"),
                &c = Named(room.Box({0, 0}), "C");
    Listen(a, "a").then = [](Collider&) {
        throw std::runtime_error("an error in a contact handler, as the test wants it");
    };
    Listen(a, "a2").then = [](Collider& other) { DestroyNow(&other.Owner()); };
    Listen(b, "b");
    Listen(c, "c");
    EXPECT_EQ(NextContacts(), "a+B a2+B a+C a2+C");
    EXPECT_EQ(NextContacts(), "");
}

TEST(Contacts, IgnoredPairsAndLayersKeepApart) {
    Room room;
    BoxCollider &shelf = Named(room.Box({0, 0}, {3, 1}), "Shelf"),
                &area = Named(room.Box({0, 1}, {3, 3}), "Area", true);
    BoxCollider& toy = Named(room.Box({0, 1}), "Toy");
    toy.Owner().Add<Body>();
    Listen(toy);
    EXPECT_EQ(NextContacts(), "+Area !Shelf");
    Physics::IgnorePair(&area, &toy, true);
    Physics::IgnorePair(nullptr, &toy, true);
    EXPECT_EQ(NextContacts(), "-Area _Shelf");
    EXPECT_EQ(NextContacts(), "_Shelf");
    EXPECT_TRUE(Physics::Ray({0, 2.4f}, {}, 0, LayerMask::All()).collider);
    Physics::IgnorePair(&toy, &area, false);
    EXPECT_EQ(NextContacts(), "+Area _Shelf");
    Layers::KeepApart(LayerMask::Of(8) | LayerMask::Of(12));
    toy.Owner().SetLayer(8);
    shelf.Owner().SetLayer(12);
    EXPECT_EQ(NextContacts(), "=Area");
    Layers::KeepApart({});
}

TEST(Contacts, EndedBeganStaysTriggersFirst) {
    Room room;
    BoxCollider& thing = Named(room.Box({0, 0}), "Thing");
    thing.Owner().Add<Body>().SetGravityScale(0);
    Listen(thing);
    BoxCollider &left = Named(room.Box({-0.3f, 0}, {0.1f, 0.1f}), "Left", true),
                &right = Named(room.Box({0.3f, 0}, {0.1f, 0.1f}), "Right", true);
    Named(room.Box({0, 0}, {0.1f, 0.1f}), "Middle", true);
    Named(room.Box({0, -1}, {1, 1}), "Ground");
    right.SetEnabled(false);
    EXPECT_EQ(NextContacts(), "+Left +Middle !Ground");
    left.SetEnabled(false);
    right.SetEnabled(true);
    EXPECT_EQ(NextContacts(), "-Left +Right =Middle _Ground");
}

}

template struct Registered<engine::tests::ContactEar>;
