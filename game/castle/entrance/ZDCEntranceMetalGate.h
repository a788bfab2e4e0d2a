#pragma once
#include "engine/core/Event.h"
#include "game/castle/entrance/WheelGate.h"
#include "game/core/objects/IFixture.h"

/// The castle's portcullis, which slides up and down.
class ZDCEntranceMetalGate : public WheelGate, public IFixture {
public:
    using OnButtonClick = Event<>;
    static inline OnButtonClick checkIfGatesOmen;  // a journey has ended

    Ref<AudioClip> metalGatesOpen, metalGatesClose;
    Ref<SceneObject> metalGate;
    bool metalGateOpen = false;

    void OpenCullis() override;
    void CloseCullis() override;
    void OpenMetalGate() { OpenCullis(); }
    bool IsMetalGateOpen() const { return metalGateOpen; }

    int KeptState() const override { return opens; }
    void TakeUpState(int) override;

protected:
    void Start() override;
    bool IsOpen() const override { return metalGateOpen; }

private:
    void Slide(float height, void (ZDCEntranceMetalGate::*then)());
    void GateOpen();
    void GateClose();

    static void Describe(TypeBuilder<ZDCEntranceMetalGate>& type);
    friend TypeAccess;
};
