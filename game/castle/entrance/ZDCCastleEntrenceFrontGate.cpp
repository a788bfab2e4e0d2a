#include "game/castle/entrance/ZDCCastleEntrenceFrontGate.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Sounds.h"

void ZDCCastleEntrenceFrontGate::Start() {
    woodGateOpen = false;
    WheelGate::Start();
}

void ZDCCastleEntrenceFrontGate::OpenCullis() {
    Kit::PlaySoundAt(*this, woodGatesOpen);
    TurnWheel(true);
    SetOff(OpenGate());
}

void ZDCCastleEntrenceFrontGate::CloseCullis() {
    Kit::PlaySoundAt(*this, wooodGatesClose);
    TurnWheel(false);
    SetOff(CloseGate());
}

void ZDCCastleEntrenceFrontGate::TakeUpState(int) {
    opens = true;
    index = Kit::Count(goToActivate) - 1;
    Kit::FlipBook(goToActivate).Show(index);
    woodGateOpen = true;
    checkIfGatesOmen.Raise();
}

void ZDCCastleEntrenceFrontGate::OpenWoodGate() {
    opens = true;
    SetOff(OpenGate());
}

// The newest journey takes over from the picture reached: two at once could step against each other for ever.
void ZDCCastleEntrenceFrontGate::SetOff(Routine journey) {
    StopRoutines();
    StartRoutine(std::move(journey));
}

Routine ZDCCastleEntrenceFrontGate::OpenGate() { return Travel(true); }
Routine ZDCCastleEntrenceFrontGate::CloseGate() { return Travel(false); }

Routine ZDCCastleEntrenceFrontGate::Travel(bool open) {
    while (open ? index < Kit::Count(goToActivate) - 1 : index > 0) {
        index += open ? 1 : -1;
        Kit::FlipBook(goToActivate).Show(index);
        co_await Seconds(0.2f);
    }
    woodGateOpen = open;
    checkIfGatesOmen.Raise();
}

void ZDCCastleEntrenceFrontGate::Describe(TypeBuilder<ZDCCastleEntrenceFrontGate>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleEntrenceFrontGate");
    type.Base<WheelGate>();
    type.Field("woodGatesOpen", &ZDCCastleEntrenceFrontGate::woodGatesOpen);
    type.Field("wooodGatesClose", &ZDCCastleEntrenceFrontGate::wooodGatesClose);
    type.Field("goToActivate", &ZDCCastleEntrenceFrontGate::goToActivate);
    type.Field("woodGateOpen", &ZDCCastleEntrenceFrontGate::woodGateOpen);
    type.Method("OpenWoodGate", &ZDCCastleEntrenceFrontGate::OpenWoodGate);
    type.Method("IsWoodGateOpen", &ZDCCastleEntrenceFrontGate::IsWoodGateOpen);
}
template struct Registered<ZDCCastleEntrenceFrontGate>;
