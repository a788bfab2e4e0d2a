#include "game/wizard/secrets/ZDCWizardSecretMagician.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Blend.h"
#include "game/kit/Effects.h"
#include "game/kit/Maths.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

constexpr float WandUpright = 90, WandLowered = 45;

void ZDCWizardSecretMagician::Start() { Kit::OnTap(this, &ZDCWizardSecretMagician::HandlePointerDown); }

void ZDCWizardSecretMagician::HandlePointerDown(Object*, Vec2) { StartRoutine(MoveAnimation()); }

Routine ZDCWizardSecretMagician::MoveAnimation() {
    isOn = !isOn;
    if (isOn) {
        Kit::PlayEffect(inst);
        ac.Loop(*this, starGlowSound);
    } else {
        Kit::StopEffect(inst);
        ac.Stop();
    }

    Kit::TapLock lock(Owner());
    bool isUpright = std::trunc(wand->Angles().z) == WandUpright;
    float from = isUpright ? WandUpright : WandLowered, to = isUpright ? WandLowered : WandUpright;
    if (arrow) arrow->SetAngles({0, 0, isUpright ? 0.f : 180.f});
    Kit::PlaySoundAt(*this, changeDirectionSound);
    for (float t : Kit::Blend(1)) {
        wand->SetAngles({0, 0, Kit::Mix(from, to, t)});
        co_await NextFrame();
    }
}

void ZDCWizardSecretMagician::Describe(TypeBuilder<ZDCWizardSecretMagician>& type) {
    using Self = ZDCWizardSecretMagician;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretMagician");
    type.Base<Component>();
    type.Field("wand", &Self::wand);
    type.Field("arrow", &Self::arrow);
    type.Field("isOn", &Self::isOn);
    type.Field("inst", &Self::inst);
    type.Field("starGlowSound", &Self::starGlowSound);
    type.Field("changeDirectionSound", &Self::changeDirectionSound);
}
template struct Registered<ZDCWizardSecretMagician>;
