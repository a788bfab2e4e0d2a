#include "game/fairy/tree/ZDCFairyTreeDisco.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/fairy/tree/ZDCFairyTreeDiscoOff.h"
#include "game/kit/Children.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"

namespace {
// Channel by channel, cut to whole bytes.
Color BlendBytes(const Color& from, Color32 to, float t) {
    auto begin = static_cast<Color32>(from);
    auto mix = [t](float a, float b) { return static_cast<uint8_t>(Kit::Lerp(a, b, t)); };
    return Color32{mix(begin.r, to.r), mix(begin.g, to.g), mix(begin.b, to.b), mix(begin.a, to.a)};
}

void PlayInColor(ParticleSystem& effect, Color32 target, float t) {
    effect.Play();
    effect.color = BlendBytes(effect.color.first, target, t);
    Ref<SceneObject> child = Kit::ChildAt(effect.Owner(), 0);
    if (auto inner = child ? child->Get<ParticleSystem>() : nullptr) inner->color = effect.color;
}
}

void ZDCFairyTreeDisco::Start() {
    On = false;
    ShowSwitch(false);
}

void ZDCFairyTreeDisco::OnPointerDown(Object*, Vec2) {
    ac.Play(*this, sound);
    lock = Kit::TapLock(Owner());
    if (On) return;
    On = true;
    changeColor = StartRoutine(ChangeColorAnimation());
    ShowSwitch(true);
    if (auto offSwitch = discoOff ? discoOff->Get<ZDCFairyTreeDiscoOff>() : nullptr) offSwitch->Arm();
}

void ZDCFairyTreeDisco::TakeUpState(int) { Clickable()->SimulatePointerDown({}); }

void ZDCFairyTreeDisco::ShowSwitch(bool isPressed) {
    if (auto look = Owner().Get<SpriteRenderer>()) look->sprite = isPressed ? stateOn : stateOff;
}

void ZDCFairyTreeDisco::EndShow() {
    StopRoutine(changeColor);
    On = false;
}

Routine ZDCFairyTreeDisco::ChangeColorAnimation() {
    constexpr float FadeSeconds = 0.3f;
    while (On && !colors.empty()) {
        randomIndex = Kit::Another(lastIndex, Kit::Count(colors));
        Color32 target = Kit::At(colors, randomIndex);
        double begin = Clock::Now();
        auto progress = [begin] { return static_cast<float>(Clock::Now() - begin) / FadeSeconds; };
        // One bulb a frame, so that the colour runs along the row, again and again until the time is up.
        while (!Clock::Reached(begin + FadeSeconds)) {
            for (int i = 0; i < std::max(1, Kit::Count(whiteBulbs)); ++i) {
                Ref<SceneObject> bulb = Kit::At(whiteBulbs, i);
                if (auto glass = bulb ? bulb->Below<SpriteRenderer>() : nullptr)
                    glass->color = BlendBytes(glass->color, target, progress());
                co_await NextFrame();
            }
            for (const Ref<ParticleSystem>& effect : particleSystems)
                if (effect) PlayInColor(*effect, target, progress());
        }
        lastIndex = randomIndex;
        co_await Seconds(5);
    }
}

void ZDCFairyTreeDisco::Describe(TypeBuilder<ZDCFairyTreeDisco>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTreeDisco");
    type.Base<ZDInteractive>();
    type.Field("discoOff", &ZDCFairyTreeDisco::discoOff);
    type.Field("randomIndex", &ZDCFairyTreeDisco::randomIndex);
    type.Field("lastIndex", &ZDCFairyTreeDisco::lastIndex);
    type.Field("colors", &ZDCFairyTreeDisco::colors);
    type.Field("coloredBulbs", &ZDCFairyTreeDisco::coloredBulbs);
    type.Field("whiteBulbs", &ZDCFairyTreeDisco::whiteBulbs);
    type.Field("particleSystems", &ZDCFairyTreeDisco::particleSystems);
    type.Field("stateOn", &ZDCFairyTreeDisco::stateOn);
    type.Field("stateOff", &ZDCFairyTreeDisco::stateOff);
    type.Field("sound", &ZDCFairyTreeDisco::sound);
    type.Field("On", &ZDCFairyTreeDisco::On);
}
template struct Registered<ZDCFairyTreeDisco>;
