#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"

class ZDDraggableObject;

/// A pump on whose nozzle a spawner keeps a limp balloon. A tap blows it up and lets it float away.
/// A balloon's string is the second child of its sprites.
class ZDCVillageBalloonBlower : public ZDBehaviour {
public:
    Ref<Transform> target;  // the nozzle
    Ref<AudioClip> sound, setBalloonFree;
    bool animationStarted = false;

protected:
    void Wake() override;
    void Start() override;

private:
    Kit::TapLock lock;

    Ref<ZDDraggableObject> Balloon() const;  // on the nozzle
    void HandleDraggableSpawned(Object* sender, ZDDraggableObject* balloon);
    Routine SetSimulate();
    void HandlePointerDown(Object* sender, Vec2 position);
    void SetFreeBalloon();
    void Release();
    void AfterLoad();

    static void Describe(TypeBuilder<ZDCVillageBalloonBlower>& type);
    friend TypeAccess;
};
