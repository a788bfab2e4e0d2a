#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"

class ZDCBathRoomWaterfall;

/// A wheel that turns the waterfall on and off. Both belong among a room's fixed things.
class ZDCBathRoomWheel : public ZDInteractive, public IFixture {
public:
    Ref<AudioClip> wheelSound;
    Ref<SceneObject> wheelObject;  // what turns
    Ref<ZDCBathRoomWaterfall> waterfall;
    bool isPlaying = false;

    int KeptState() const override { return isPlaying; }
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCBathRoomWheel>& type);
    friend TypeAccess;
};
