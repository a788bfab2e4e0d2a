#pragma once
#include <vector>
#include "engine/physics/ContactReceiver.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;

/// On a surface: sends what a finger has left there back to where it came from. Dolls and animals may stay, and what
/// fell in by itself, such as a gift.
class ZDCVillageIdleItemsDestroy : public ZDBehaviour, public ContactReceiver {
public:
    float destroyDelay = 5;

    void CollisionBegan(const Collision& collision) override { Note(collision.other); }
    void CollisionStays(const Collision& collision) override;
    void TriggerBegan(Collider&, Collider& other) override { Note(other); }

protected:
    void Update() override;

private:
    struct LeftOver {
        Ref<ZDDraggableObject> draggable;
        double hitTime = 0;
    };
    std::vector<LeftOver> leftOvers;

    LeftOver* EntryOf(const Collider& thing);
    void Note(const Collider& thing);

    static void Describe(TypeBuilder<ZDCVillageIdleItemsDestroy>& type);
    friend TypeAccess;
};
