#pragma once
#include "game/core/objects/ZDInteractive.h"

/// The toilet's flush: a tap stretches its picture for a moment, and the water is heard.
class ZDCBathRoomFlusher : public ZDInteractive {
public:
    Ref<SceneObject> thisObject;  // what stretches
    Ref<AudioClip> acCleaner, acDischargeWater;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCBathRoomFlusher>& type);
    friend TypeAccess;
};
