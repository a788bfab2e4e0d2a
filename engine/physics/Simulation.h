#pragma once
#include <box2d/b2_world.h>
#include <box2d/b2_world_callbacks.h>
#include <vector>
#include "engine/physics/Contacts.h"
#include "engine/physics/search/BodyTwin.h"
#include "engine/physics/search/ColliderEntry.h"
#include "engine/scene/ChangeList.h"

namespace engine {

/// Lets bodies fall and bounce, once a frame. Box2D does the work and sees only solid colliders and bodies
/// that take part. Its asserts end the program, so whatever goes there is brought within reason first, and
/// no game code runs inside its step.
class Simulation : b2ContactFilter {
public:
    static Simulation& Get();

    void Add(Body& body);
    void Remove(Body& body);
    void Add(HingeJoint& hinge);
    void Remove(HingeJoint& hinge);
    void Step();

    bool isRunning = true;
    std::vector<Body*> changed;  // by game code since the last step

private:
    Simulation();

    void Prepare(Body& body);  // takes over what game code changed
    void MakeTwin(Body& body);
    void DropTwin(Body& body);
    void FollowObject(Body& body);
    void Reweigh(Body& body);
    void Weigh(Body& body);
    void WriteBack();

    void Prepare(ColliderEntry& entry);
    void Build(ColliderEntry& entry);
    void Demolish(ColliderEntry& entry);
    void WakeAround(const ColliderEntry& entry);
    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;

    void Prepare(HingeJoint& hinge);
    void Unhinge(HingeJoint& hinge);

    b2World world;
    b2Body* ground;  // what a hinge without a connected body hangs on
    Contacts contacts;
    ChangeList changes;  // of objects with a body
    std::vector<Body*> bodies;
    std::vector<Body*> moved, unweighed;
    std::vector<HingeJoint*> hinges;
    std::vector<Vec3> corners;
    bool isStirred = true;  // false while all bodies sleep, so that no step is needed
};

}
