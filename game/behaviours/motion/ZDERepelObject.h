#pragma once
#include <vector>
#include "engine/physics/ContactReceiver.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDDraggableObject;

/// Pushes loose things out of its polygon, to the nearer side.
class ZDERepelObject : public Component, public ContactReceiver {
public:
    float power = 0.1f;            // the part of its half width that a thing is pushed in each step
    bool interactive = false;      // the region moves
    bool affectDraggables = true;  // only stored
    std::vector<Ref<ZDDraggableObject>> excludeDraggables;
    float xMid = 0, xMin = 0, xMax = 0;  // in the world, whatever its scale and angle

    void TriggerBegan(Collider& own, Collider& other) override;
    void TriggerStays(Collider& own, Collider& other) override;

protected:
    void Wake() override;

private:
    void Measure();

    static void Describe(TypeBuilder<ZDERepelObject>& type);
    friend TypeAccess;
};
