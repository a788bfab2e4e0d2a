#pragma once
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"

/// A lever that raises and lowers a gate. While the gate is up, `button` is seen behind it.
class ZDCStairsRoomGate : public Component, public IFixture {
public:
    Ref<SceneObject> openSprite, closeSprite;  // the lever's two looks
    Ref<SceneObject> button, gate;
    Ref<AudioClip> stairsLeverOpen, stairsLeverClose, stairsMetalGateOpen, stairsMetalGateClose;

    void Open();
    void Close();

    int KeptState() const override { return isOpen; }
    void TakeUpState(int) override { GateClick_OnPointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    bool isOpen = false;

    void GateClick_OnPointerDown(Object* sender, Vec2 position);
    void SetOpen(bool open);

    static void Describe(TypeBuilder<ZDCStairsRoomGate>& type);
    friend TypeAccess;
};
