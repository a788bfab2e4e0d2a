#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Takes a thing out of play that has lain on the ground for long, unless it is picked up before.
class ZDEDraggableAutoDestroy : public ZDBehaviour {
public:
    bool destroyInThisGame = true;  // off: only visitors from other games go
    float destroyDelay = 900;
    bool isWaiting = false;
    /// Seconds, at the last save. A child who plays for ten minutes a day would else keep all that it picks.
    float waited = 0;

    void DestroyDraggable();

protected:
    void Start() override;

private:
    Ref<ZDDraggableObject> draggable;
    double since = 0;

    void HandlePickedUp(Object* sender, Vec2 position);
    void HandleDropped(Object* sender, const Collision& collision);
    void HandlePlaced(Object* sender, Collider* surface);
    void HandleLeavesPlay(Object* sender);
    void BeginWaiting();
    void GoOnWaiting();
    void NoteWait();
    void StopWaiting();

    static void Describe(TypeBuilder<ZDEDraggableAutoDestroy>& type);
    friend TypeAccess;
};
