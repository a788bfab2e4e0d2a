#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// A chandelier or lamp that a tap switches.
class ZDCCastleHallwayChandelier : public Component {
public:
    bool isOn = false;  // has to match `lightGo` at the start
    Ref<SceneObject> lightGo;
    Ref<AudioClip> twinsRoomMushroomLampOff, twinsRoomMushroomLampon;

protected:
    void Start() override;

private:
    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCCastleHallwayChandelier>& type);
    friend TypeAccess;
};
