#include "game/household/cleaning/ZDEVacum.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/world/ZDGameManager.h"
#include "game/household/cleaning/ZDEBreaker.h"
#include "game/household/cleaning/ZDEDust.h"

void ZDEVacum::Start() {
    isRunning = false;
    ZDGameManager::Instance()->focused.Add(this, &ZDEVacum::BeforeReset);
    if (button) button->OnPointerUp.Add(this, &ZDEVacum::HandleClick);
    if (Ref<ZDAudioController> voice = vacuumAC.Prepare(*Draggable()->Sprites(), vacuumLoopSound)) {
        constexpr int linear = 2;
        voice->SetMaxDistance(26);
        voice->SetDistance(21);
        voice->SetSpread(0.5f);
        voice->SetRolloff(linear);
    }
}

void ZDEVacum::Run(bool runs) {
    isRunning = runs;
    runs ? vacuumAC.Loop(*this, vacuumLoopSound) : vacuumAC.Stop();
}

void ZDEVacum::HandleClick(Object*, Vec2) { Run(!isRunning); }
void ZDEVacum::BeforeReset(Object*) { Run(false); }

void ZDEVacum::OnPointerDown(Object*, Vec2) {
    if (!button) Run(true);
}

void ZDEVacum::OnPointerUp(Object*, Vec2) {
    if (!button) Run(false);
}

void ZDEVacum::OnPointerHold(Object*, Vec2) {
    if (isRunning) ZDEBreaker::SweepAt(VacumPoint());
}

void ZDEVacum::OnOverHoverHold(Object*, ZDHovering* region) {
    if (Ref<ZDEDust> dust = region->Owner().Get<ZDEDust>(); dust && isRunning) dust->Dust();
}

void ZDEVacum::Describe(TypeBuilder<ZDEVacum>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEVacum");
    type.Base<ZDInteractive>();
    type.Field("isRunning", &ZDEVacum::isRunning);
    type.Field("vacumPoint", &ZDEVacum::vacumPoint);
    type.Field("button", &ZDEVacum::button);
    type.Field("vacuumLoopSound", &ZDEVacum::vacuumLoopSound);
}
template struct Registered<ZDEVacum>;
