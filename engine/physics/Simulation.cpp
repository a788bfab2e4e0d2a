#include "engine/physics/Simulation.h"
#include <box2d/b2_contact.h>
#include <box2d/b2_fixture.h>
#include <algorithm>
#include "engine/core/Clock.h"
#include "engine/physics/ColliderTree.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

namespace {

constexpr float FarAway = 1e5f;                // Box2D calculates nonsense beyond
constexpr float LeastWay = 1e-4f, LeastTurn = 1.7e-5f;       // less is rounding, or piles would never sleep

/// A value from game code that may be anything.
float Within(float value, float low, float high) { return value >= low ? std::min(value, high) : low; }

float AngleOf(const Transform& place) {
    Vec3 x = place.World().x;
    return x.x == 0 && x.y == 0 ? 0 : std::atan2(x.y, x.x);
}

int DepthOf(const Body& body) {
    int depth = 0;
    for (const Transform* place = &body.Place(); place; place = place->Parent()) ++depth;
    return depth;
}

b2BodyType TypeOf(BodyType type) {
    return type == BodyType::Dynamic ? b2_dynamicBody : type == BodyType::Kinematic ? b2_kinematicBody : b2_staticBody;
}

void WakeNeighbours(b2Body& body) {
    for (b2ContactEdge* edge = body.GetContactList(); edge; edge = edge->next) edge->other->SetAwake(true);
}

}

Simulation& Simulation::Get() {
    static Simulation& simulation = *new Simulation;
    return simulation;
}

Simulation::Simulation() : world(b2Vec2(0, -9.81f)) {
    world.SetContactListener(&contacts);
    world.SetContactFilter(this);
}

void Simulation::Add(Body& body) {
    body.place = static_cast<int>(bodies.size());
    bodies.push_back(&body);
    changes.Watch(body.Owner());
}

void Simulation::Remove(Body& body) {
    DropTwin(body);
    changes.Unwatch(body.Owner());
    bodies[body.place] = bodies.back();
    bodies[body.place]->place = body.place;
    bodies.pop_back();
}

void Simulation::Step() {
    ColliderTree& tree = ColliderTree::Get();
    contacts.GreetReceivers();
    tree.Refresh();
    changes.Take([&](SceneObject& object) {
        if (Body* body = tree.BodyOn(object); body && body->twin) body->twin->mayHaveMoved = true;
    });
    for (Body* body : bodies) Prepare(*body);
    for (ColliderEntry* entry : tree.awaitStep) Prepare(*entry);
    for (Body* body : bodies)
        if (body->twin && body->twin->awaitsWeight) Weigh(*body);

    world.Step(Clock::FrameTime, 8, 3);

    WriteBack();
    tree.Refresh();
    contacts.Update(tree.awaitStep);
    std::erase_if(tree.awaitStep, [](ColliderEntry* entry) {
        // Below an uneven scale a shape changes as it turns.
        entry->awaitsStep = entry->isOn && entry->body && entry->body->twin && entry->body->twin->hasTurned;
        return !entry->awaitsStep;
    });
    tree.Forget();
    contacts.Deliver();
}

void Simulation::Prepare(Body& body) {
    if (body.simulated && body.isActive) {
        Vec2 at = body.twin && !body.twin->mayHaveMoved ? body.twin->at : Vec2(body.Place().WorldPosition());
        if (std::abs(at.x) < FarAway && std::abs(at.y) < FarAway) return PrepareTwin(body);
    }
    DropTwin(body);
    body.force = {};
}

void Simulation::PrepareTwin(Body& body) {
    if (!body.twin) MakeTwin(body);
    BodyTwin& twin = *body.twin;
    b2Body& there = *twin.body;
    if (twin.type != body.bodyType) {
        there.SetType(TypeOf(body.bodyType));
        twin.type = body.bodyType;
        twin.velocity = {there.GetLinearVelocity().x, there.GetLinearVelocity().y};
        twin.awaitsWeight = true;
    }
    if (twin.mayHaveMoved) FollowObject(body);
    if (body.velocity != twin.velocity) {
        body.velocity = {Within(body.velocity.x, -1e4f, 1e4f), Within(body.velocity.y, -1e4f, 1e4f)};
        there.SetLinearVelocity({body.velocity.x, body.velocity.y});
        twin.velocity = body.velocity;
    }
    if (body.gravityScale != twin.gravityScale) {
        there.SetGravityScale(Within(twin.gravityScale = body.gravityScale, -1e4f, 1e4f));
        there.SetAwake(true);
    }
    if (body.linearDrag != twin.linearDrag) there.SetLinearDamping(Within(twin.linearDrag = body.linearDrag, 0, 1e4f));
    if (body.angularDrag != twin.angularDrag) there.SetAngularDamping(Within(twin.angularDrag = body.angularDrag, 0, 1e4f));
    if (body.mass != twin.mass || body.constraints != twin.constraints) twin.awaitsWeight = true;
    if (there.IsBullet() != (body.collisionMode == 1)) there.SetBullet(body.collisionMode == 1);
    if (body.force != Vec2{}) {
        there.ApplyForceToCenter({Within(body.force.x, -1e6f, 1e6f), Within(body.force.y, -1e6f, 1e6f)}, true);
        body.force = {};
    }
}

void Simulation::MakeTwin(Body& body) {
    body.twin = std::make_unique<BodyTwin>();
    BodyTwin& twin = *body.twin;
    twin.at = body.Place().WorldPosition();
    twin.angle = twin.turn = AngleOf(body.Place());
    twin.type = body.bodyType;
    twin.position = {twin.at.x, twin.at.y};
    b2BodyDef definition;
    definition.type = TypeOf(body.bodyType);
    definition.position = twin.position;
    definition.angle = twin.turn;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&body);
    twin.body = world.CreateBody(&definition);
}

void Simulation::DropTwin(Body& body) {
    if (!body.twin) return;
    for (b2Fixture* fixture = body.twin->body->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
        auto& entry = *reinterpret_cast<ColliderEntry*>(fixture->GetUserData().pointer);
        entry.holder = nullptr;
        entry.fixtures.clear();
        entry.built.clear();
    }
    world.DestroyBody(body.twin->body);
    body.twin.reset();
}

/// Game code may have moved it. Then it goes on from there, and what lay on it or now lies in it wakes.
void Simulation::FollowObject(Body& body) {
    BodyTwin& twin = *body.twin;
    twin.mayHaveMoved = false;
    Vec2 at = body.Place().WorldPosition();
    float angle = AngleOf(body.Place()), turned = std::remainder(angle - twin.angle, 2 * b2_pi);
    if ((at - twin.at).Length() <= LeastWay && std::abs(turned) <= LeastTurn) return;
    WakeNeighbours(*twin.body);
    twin.at = at;
    twin.angle = angle;
    twin.position = {at.x, at.y};
    twin.turn = std::remainder(twin.body->GetAngle() + turned, 2 * b2_pi);
    twin.body->SetTransform(twin.position, twin.turn);
    twin.body->SetAwake(true);
}

void Simulation::WriteBack() {
    moved.clear();
    for (Body* body : bodies) {
        if (!body->twin || body->twin->type == BodyType::Fixed) continue;
        BodyTwin& twin = *body->twin;
        const b2Body& there = *twin.body;
        twin.hasTurned = false;
        if (!there.IsAwake() && !std::exchange(twin.wasAwake, false)) continue;
        twin.wasAwake = there.IsAwake();
        body->velocity = twin.velocity = {there.GetLinearVelocity().x, there.GetLinearVelocity().y};
        if (there.GetPosition() != twin.position || there.GetAngle() != twin.turn) moved.push_back(body);
    }
    // Parents first: writing them takes along what lies below.
    if (moved.size() > 1) std::sort(moved.begin(), moved.end(), [](const Body* a, const Body* b) { return DepthOf(*a) < DepthOf(*b); });
    for (Body* body : moved) {
        BodyTwin& twin = *body->twin;
        Transform& place = body->Place();
        twin.position = twin.body->GetPosition();
        place.SetWorldPosition({twin.position.x, twin.position.y, place.WorldPosition().z});
        if (float turned = twin.body->GetAngle() - twin.turn; turned != 0) {
            place.RotateAround(place.WorldPosition(), turned * 180 / b2_pi);
            twin.turn = twin.body->GetAngle();
            twin.hasTurned = true;
        }
    }
    for (Body* body : moved) {
        body->twin->at = body->Place().WorldPosition();
        body->twin->angle = AngleOf(body->Place());
    }
}

}
