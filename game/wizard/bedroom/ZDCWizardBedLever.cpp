#include "game/wizard/bedroom/ZDCWizardBedLever.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Blend.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCWizardBedLever::Start() {
    Kit::OnTap(this, &ZDCWizardBedLever::Clickable_OnPointerDown);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCWizardBedLever::FinishFade);
}

void ZDCWizardBedLever::Clickable_OnPointerDown(Object*, Vec2) {
    int next = std::min(colorIndex + 1, 5);
    colorIndex = next % 5;
    if (colorIndex != 0) Kit::PlaySound(colorIndex % 2 == 1 ? leftSound : rightSound);
    StopRoutines();
    if (Kit::Has(colors, next)) StartRoutine(ChangeColor(Kit::At(colors, next)));
}

Routine ZDCWizardBedLever::ChangeColor(Color target) {
    fadingTo = target;
    Color empty = emptyBed->color, full = fullBed->color, plate = leverBackground->color;
    for (float t : Kit::Blend(1)) {
        emptyBed->color = Kit::Mix(empty, target, t);
        fullBed->color = Kit::Mix(full, target, t);
        leverBackground->color = Kit::Mix(plate, target, t);
        co_await NextFrame();
    }
    fadingTo.reset();
}

void ZDCWizardBedLever::FinishFade() {
    StopRoutines();
    if (fadingTo) emptyBed->color = fullBed->color = leverBackground->color = *fadingTo;
    fadingTo.reset();
}

void ZDCWizardBedLever::Describe(TypeBuilder<ZDCWizardBedLever>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardBedLever");
    type.Base<ZDBehaviour>();
    type.Field("colorIndex", &ZDCWizardBedLever::colorIndex);
    type.Field("colors", &ZDCWizardBedLever::colors);
    type.Field("emptyBed", &ZDCWizardBedLever::emptyBed);
    type.Field("fullBed", &ZDCWizardBedLever::fullBed);
    type.Field("leverBackground", &ZDCWizardBedLever::leverBackground);
    type.Field("rightSound", &ZDCWizardBedLever::rightSound);
    type.Field("leftSound", &ZDCWizardBedLever::leftSound);
}
template struct Registered<ZDCWizardBedLever>;
