#include "game/fairy/teen/ZDCFairyDragon.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyDragon::Start() {
    Kit::RestNowAndBeforeSaves(this, &ZDCFairyDragon::StopFire);
    StartRoutine(BlinkingAnimation());
}

void ZDCFairyDragon::OnPointerHold(Object*, Vec2) {
    if (!std::exchange(flame, true)) ac.Loop(*this, sound);
    if (std::exchange(hasBeenCalled, true)) return;
    Kit::Enable(mouthClose, false);
    Kit::Enable(mouthOpen);
    Kit::PlayEffect(psInst);
}

void ZDCFairyDragon::StopFire() {
    flame = hasBeenCalled = false;
    ac.Stop();
    Kit::Enable(mouthClose);
    Kit::Enable(mouthOpen, false);
    Kit::StopEffect(psInst);
}

Routine ZDCFairyDragon::BlinkingAnimation() {
    Kit::Enable(blink, false);
    for (;;) {
        co_await Seconds(static_cast<float>(Chance().Between(10, 19)));
        for (int step = 0; step < 4; ++step) {
            Kit::Enable(blink, step % 2 == 0);
            co_await Seconds(0.1f);
        }
    }
}

void ZDCFairyDragon::Describe(TypeBuilder<ZDCFairyDragon>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyDragon");
    type.Base<ZDInteractive>();
    type.Field("blink", &ZDCFairyDragon::blink);
    type.Field("mouthOpen", &ZDCFairyDragon::mouthOpen);
    type.Field("mouthClose", &ZDCFairyDragon::mouthClose);
    type.Field("hasBeenCalled", &ZDCFairyDragon::hasBeenCalled);
    type.Field("flame", &ZDCFairyDragon::flame);
    type.Field("sound", &ZDCFairyDragon::sound);
    type.Field("psInst", &ZDCFairyDragon::psInst);
}
template struct Registered<ZDCFairyDragon>;
