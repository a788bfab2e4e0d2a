#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDCBathRoomWaterfall;

/// A wheel that turns the waterfall on and off. As that always starts off, both belong among a room's fixed things.
class ZDCBathRoomWheel : public ZDInteractive {
public:
    Ref<AudioClip> wheelSound;
    Ref<SceneObject> wheelObject;  // what turns
    Ref<ZDCBathRoomWaterfall> waterfall;
    bool isPlaying = false;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCBathRoomWheel>& type);
    friend TypeAccess;
};
