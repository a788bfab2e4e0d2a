#pragma once
#include <vector>
#include "engine/core/Event.h"
#include "game/castle/entrance/WheelGate.h"
#include "game/core/objects/IFixture.h"

/// The castle's wooden gate, which moves by a row of pictures.
class ZDCCastleEntrenceFrontGate : public WheelGate, public IFixture {
public:
    using OnButtonClick = Event<>;
    static inline OnButtonClick checkIfGatesOmen;  // a journey has ended

    Ref<AudioClip> woodGatesOpen, wooodGatesClose;
    std::vector<Ref<SceneObject>> goToActivate;  // from closed to open
    bool woodGateOpen = false;

    void OpenCullis() override;
    void CloseCullis() override;
    void OpenWoodGate();  // without wheel or sound
    bool IsWoodGateOpen() const { return woodGateOpen; }

    int KeptState() const override { return opens; }
    void TakeUpState(int) override;

protected:
    void Start() override;
    bool IsOpen() const override { return woodGateOpen; }

private:
    int index = 0;  // the picture that is shown

    Routine OpenGate();
    Routine CloseGate();
    Routine Travel(bool open);
    void SetOff(Routine journey);

    static void Describe(TypeBuilder<ZDCCastleEntrenceFrontGate>& type);
    friend TypeAccess;
};
