#include "engine/physics/Simulation.h"
#include <algorithm>
#include <box2d/b2_contact.h>
#include <box2d/b2_fixture.h>
#include <box2d/b2_joint.h>
#include <utility>
#include "engine/core/Clock.h"
#include "engine/physics/HingeJoint.h"
#include "engine/physics/search/ColliderIndex.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

namespace {

constexpr float FarAway = 1e5f;                         // Box2D calculates nonsense beyond
constexpr float LeastWay = 1e-4f, LeastTurn = 1.7e-5f;  // less is rounding, or piles would never sleep

/// A value from game code that may be anything.
float Within(float value, float low, float high) {
    return std::isnan(value) ? std::max(low, 0.f) : std::clamp(value, low, high);
}
Vec2 Within(Vec2 value, float most) { return {Within(value.x, -most, most), Within(value.y, -most, most)}; }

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

/// Box2D can only freeze the rotation, so a step along a frozen axis is taken back.
void HoldFrozenAxes(BodyTwin& twin, uint8_t constraints) {
    b2Body& there = *twin.body;
    b2Vec2 position = there.GetPosition(), velocity = there.GetLinearVelocity();
    if (constraints & Body::FreezeX) {
        position.x = twin.simulatedPosition.x;
        velocity.x = 0;
    }
    if (constraints & Body::FreezeY) {
        position.y = twin.simulatedPosition.y;
        velocity.y = 0;
    }
    if (position != there.GetPosition()) there.SetTransform(position, there.GetAngle());
    if (velocity != there.GetLinearVelocity()) there.SetLinearVelocity(velocity);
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
    b2BodyDef fixed;
    ground = world.CreateBody(&fixed);
}

void Simulation::Add(Body& body) {
    body.place = static_cast<int>(bodies.size());
    bodies.push_back(&body);
    body.NoteChange();
    changes.Watch(body.Owner());
}

void Simulation::Remove(Body& body) {
    DropTwin(body);
    changes.Unwatch(body.Owner());
    if (body.awaitsStep) std::erase(changed, &body);
    bodies[body.place] = bodies.back();
    bodies[body.place]->place = body.place;
    bodies.pop_back();
    body.place = -1;
}

void Simulation::Step() {
    ColliderIndex& index = ColliderIndex::Get();
    contacts.GreetReceivers();
    index.Refresh();
    for (Body* body : changed) {
        body->awaitsStep = false;
        if (!(body->Now() == body->seen)) Prepare(*body);
    }
    changes.Take([&](SceneObject& object) {
        if (Body* body = index.BodyOn(object)) FollowObject(*body);
    });
    for (ColliderEntry* entry : index.awaitStep) Prepare(*entry);
    for (Body* body : unweighed)
        if (body->twin) Weigh(*body);
    unweighed.clear();
    for (HingeJoint* hinge : hinges) Prepare(*hinge);
    for (Body* body : changed)
        if (float impulse = std::exchange(body->angularImpulse, 0); impulse != 0 && body->twin) {
            body->twin->body->ApplyAngularImpulse(Within(impulse, -1e4f, 1e4f), true);
            isStirred = true;
        }
    changed.clear();

    bool hasStepped = isStirred;
    if (hasStepped) {
        world.Step(Clock::FrameTime, 8, 3);
        WriteBack();
        index.Refresh();
    }
    contacts.Update(index.awaitStep, hasStepped);
    std::erase_if(index.awaitStep, [](ColliderEntry* entry) {
        // Below an uneven scale a shape changes as it turns.
        entry->awaitsStep = entry->isOn && entry->body && entry->body->twin && entry->body->twin->hasTurned;
        return !entry->awaitsStep;
    });
    index.Forget();
    contacts.Deliver();
}

void Simulation::Prepare(Body& body) {
    Body::Settings now = body.Now(), before = std::exchange(body.seen, now);
    if (now.takesPart && !body.twin) MakeTwin(body);
    if (!now.takesPart) DropTwin(body);
    body.force = body.seen.force = {};
    if (!body.twin) return;

    isStirred = true;
    b2Body& there = *body.twin->body;
    if (now.type != before.type) there.SetType(TypeOf(now.type));
    if (now.type != before.type || now.mass != before.mass || now.constraints != before.constraints) Reweigh(body);
    body.velocity = body.seen.velocity = Within(now.velocity, 1e4f);
    there.SetLinearVelocity({body.velocity.x, body.velocity.y});
    bool canTurn = !(now.constraints & Body::FreezeRotation);
    there.SetFixedRotation(!canTurn);  // first, because a change of it stops the turning
    there.SetAngularVelocity(canTurn ? Within(now.angularVelocity, -1e5f, 1e5f) * b2_pi / 180 : 0);
    there.SetGravityScale(Within(now.gravityScale, -1e4f, 1e4f));
    there.SetLinearDamping(Within(now.linearDrag, 0, 1e4f));
    there.SetAngularDamping(Within(now.angularDrag, 0, 1e4f));
    there.SetBullet(now.collisionMode == 1);
    there.ApplyForceToCenter({Within(now.force, 1e6f).x, Within(now.force, 1e6f).y}, true);
    there.SetAwake(true);
}

void Simulation::MakeTwin(Body& body) {
    Vec2 at = body.Place().WorldPosition();
    if (!(std::abs(at.x) < FarAway && std::abs(at.y) < FarAway)) return;  // until it comes back
    body.twin = std::make_unique<BodyTwin>();
    BodyTwin& twin = *body.twin;
    twin.scenePosition = at;
    twin.sceneAngle = twin.simulatedAngle = AngleOf(body.Place());
    twin.simulatedPosition = {at.x, at.y};
    b2BodyDef definition;
    definition.type = TypeOf(body.bodyType);
    definition.position = twin.simulatedPosition;
    definition.angle = twin.simulatedAngle;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&body);
    twin.body = world.CreateBody(&definition);
    Reweigh(body);
}

void Simulation::DropTwin(Body& body) {
    if (!body.twin) return;
    isStirred = true;
    for (b2Fixture* fixture = body.twin->body->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
        auto& entry = *reinterpret_cast<ColliderEntry*>(fixture->GetUserData().pointer);
        entry.holder = nullptr;
        entry.fixtures.clear();
        entry.built.clear();
    }
    while (b2JointEdge* edge = body.twin->body->GetJointList())
        Unhinge(*reinterpret_cast<HingeJoint*>(edge->joint->GetUserData().pointer));
    world.DestroyBody(body.twin->body);
    body.twin.reset();
}

/// Game code may have moved it. Then it goes on from there, and what lay on it or now lies in it wakes.
void Simulation::FollowObject(Body& body) {
    if (!body.twin) return body.seen.takesPart ? Prepare(body) : void();  // it was too far away
    BodyTwin& twin = *body.twin;
    Vec2 at = body.Place().WorldPosition();
    float angle = AngleOf(body.Place()), turned = std::remainder(angle - twin.sceneAngle, 2 * b2_pi);
    if ((at - twin.scenePosition).Length() <= LeastWay && std::abs(turned) <= LeastTurn) return;
    isStirred = true;
    WakeNeighbours(*twin.body);
    if (!(std::abs(at.x) < FarAway && std::abs(at.y) < FarAway)) return DropTwin(body);
    twin.scenePosition = at;
    twin.sceneAngle = angle;
    twin.simulatedPosition = {at.x, at.y};
    twin.simulatedAngle = std::remainder(twin.body->GetAngle() + turned, 2 * b2_pi);
    twin.body->SetTransform(twin.simulatedPosition, twin.simulatedAngle);
    if (body.bodyType == BodyType::Dynamic) twin.body->SetAwake(true);
}

void Simulation::WriteBack() {
    moved.clear();
    isStirred = false;
    for (Body* body : bodies) {
        if (!body->twin || body->bodyType == BodyType::Fixed) continue;
        BodyTwin& twin = *body->twin;
        b2Body& there = *twin.body;
        twin.hasTurned = false;
        if (!there.IsAwake() && !std::exchange(twin.wasAwake, false)) continue;
        twin.wasAwake = there.IsAwake();
        isStirred |= twin.wasAwake;
        if (body->bodyType == BodyType::Dynamic) HoldFrozenAxes(twin, body->constraints);
        body->angularVelocity = body->seen.angularVelocity = there.GetAngularVelocity() * 180 / b2_pi;
        body->velocity = body->seen.velocity = {there.GetLinearVelocity().x, there.GetLinearVelocity().y};
        if (there.GetPosition() != twin.simulatedPosition || there.GetAngle() != twin.simulatedAngle)
            moved.push_back(body);

        // Jammed in a gap too narrow for it, it would tremble for ever: Box2D lets only those sleep that lie free.
        bool isSlow = there.GetLinearVelocity().LengthSquared() < 1e-4f && std::abs(there.GetAngularVelocity()) < 0.03f;
        twin.slowSteps = isSlow ? twin.slowSteps + 1 : 0;
        if (twin.slowSteps >= 60) there.SetAwake(false);
    }
    // Parents first: writing them takes along what lies below.
    if (moved.size() > 1)
        std::sort(moved.begin(), moved.end(), [](const Body* a, const Body* b) { return DepthOf(*a) < DepthOf(*b); });
    for (Body* body : moved) {
        BodyTwin& twin = *body->twin;
        Transform& place = body->Place();
        twin.simulatedPosition = twin.body->GetPosition();
        place.SetWorldPosition({twin.simulatedPosition.x, twin.simulatedPosition.y, place.WorldPosition().z});
        if (float turned = twin.body->GetAngle() - twin.simulatedAngle; turned != 0) {
            place.RotateAround(place.WorldPosition(), turned * 180 / b2_pi);
            twin.simulatedAngle = twin.body->GetAngle();
            twin.hasTurned = true;
        }
    }
    for (Body* body : moved) {
        body->twin->scenePosition = body->Place().WorldPosition();
        body->twin->sceneAngle = AngleOf(body->Place());
    }
}

}
