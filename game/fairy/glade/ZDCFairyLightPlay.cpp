#include "game/fairy/glade/ZDCFairyLightPlay.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Effects.h"
#include "game/kit/Maths.h"

constexpr float BulbSwapSeconds = 2, BulbAlternateSeconds = 0.8f, BulbRunSeconds = 0.7f;

void ZDCFairyLightPlay::Start() {
    buttonOn->OnPointerDown.Add(this, &ZDCFairyLightPlay::ButtonOn_OnPointerDown);
    buttonOff->OnPointerDown.Add(this, &ZDCFairyLightPlay::ButtonOff_OnPointerDown);
    SetAllDefaultColor();
    SetToStateAllSpriteRenderer(false);
    changeColor = defaultLightBulbColors;
    ShowButtons(false);
}

void ZDCFairyLightPlay::SetAllDefaultColor() {
    defaultLightBulbColors.clear();
    for (const Ref<SceneObject>& bulb : lightBulbs) {
        Ref<SpriteRenderer> sprite = bulb ? bulb->Below<SpriteRenderer>() : nullptr;
        if (!sprite) continue;
        bulbs.push_back({bulb, sprite, bulb->Below<ParticleSystem>()});
        defaultLightBulbColors.push_back(sprite->color);
        Kit::TintEffects(bulb, sprite->color);
    }
}

void ZDCFairyLightPlay::ResetAllColors() {
    for (size_t i = 0; i < bulbs.size(); ++i) bulbs[i].sprite->color = defaultLightBulbColors.at(i);
}

void ZDCFairyLightPlay::SetToStateAllSpriteRenderer(bool state) {
    for (const Bulb& bulb : bulbs) {
        bulb.sprite->SetEnabled(state);
        if (!bulb.sparkles) continue;
        if (state) bulb.sparkles->Play();
        else bulb.sparkles->Stop();
    }
}

void ZDCFairyLightPlay::ShowButtons(bool on) {
    if (auto green = buttonOn->Owner().Below<SpriteRenderer>()) green->sprite = on ? greenOn : greenOff;
    if (auto red = buttonOff->Owner().Below<SpriteRenderer>()) red->sprite = on ? redOff : redOn;
}

void ZDCFairyLightPlay::ButtonOn_OnPointerDown(Object*, Vec2) {
    static constexpr Routine (ZDCFairyLightPlay::*Shows[])() = {
        &ZDCFairyLightPlay::SwapColors, &ZDCFairyLightPlay::SecondBulbsLightUp, &ZDCFairyLightPlay::SortingLightUp,
        &ZDCFairyLightPlay::BothEndingLightUp};
    constexpr int Last = std::size(Shows) - 1;
    ac.Play(*this, sound);
    ShowButtons(true);
    if (animationInt < 0 || animationInt > Last) {
        Log::Info(std::to_string(animationInt), this);
    } else if (!bulbs.empty()) {
        StopRoutines();
        StartRoutine((this->*Shows[animationInt])());
    }
    show = animationInt + 1;
    animationInt = animationInt >= Last ? 0 : animationInt + 1;
}

void ZDCFairyLightPlay::TakeUpState(int state) {
    animationInt = state - 1;
    ButtonOn_OnPointerDown(nullptr, {});
}

void ZDCFairyLightPlay::ButtonOff_OnPointerDown(Object*, Vec2) {
    show = 0;
    ac.Play(*this, sound);
    StopRoutines();
    SetToStateAllSpriteRenderer(false);
    ResetAllColors();
    ShowButtons(false);
}

// A bulb sparkles while it is more than half lit.
void ZDCFairyLightPlay::Light(size_t bulb, float brightness, bool rising) {
    const auto& [object, sprite, sparkles] = bulbs[bulb];
    sprite->SetEnabled(true);
    sprite->color = Kit::WithAlpha(changeColor[bulb], changeColor[bulb].a * brightness);
    if (!sparkles) return;
    if (rising && sprite->color.a > 0.5f && !sparkles->IsPlaying()) {
        Kit::TintEffects(object, sprite->color);
        sparkles->Play();
    }
    if (!rising && sprite->color.a < 0.5f) sparkles->Stop();
}

Routine ZDCFairyLightPlay::FadeEvery(size_t first, size_t step, bool rising, float seconds) {
    for (float t : Kit::Blend(seconds)) {
        for (size_t i = first; i < bulbs.size(); i += step) Light(i, rising ? t : 1 - t, rising);
        co_await NextFrame();
    }
}

Routine ZDCFairyLightPlay::SwapColors() {
    SetToStateAllSpriteRenderer(true);
    for (;;) {
        std::ranges::rotate(changeColor, changeColor.begin() + 1);
        for (float t : Kit::Blend(BulbSwapSeconds)) {
            for (size_t i = 0; i < bulbs.size(); ++i) {
                Color before = changeColor[(i + bulbs.size() - 1) % bulbs.size()];  // has moved on to the neighbour
                bulbs[i].sprite->color = Kit::Mix(before, changeColor[i], t);
                Kit::TintEffects(bulbs[i].object, bulbs[i].sprite->color);
            }
            co_await NextFrame();
        }
        co_await NextFrame();
    }
}

Routine ZDCFairyLightPlay::SecondBulbsLightUp() {
    SetToStateAllSpriteRenderer(false);
    for (;;) {
        co_await FadeEvery(0, 2, true, BulbAlternateSeconds);
        co_await FadeEvery(1, 2, true, BulbAlternateSeconds);
        co_await FadeEvery(0, 2, false, BulbAlternateSeconds);
        co_await FadeEvery(1, 2, false, BulbAlternateSeconds);
        co_await NextFrame();
    }
}

Routine ZDCFairyLightPlay::SortingLightUp() {
    SetToStateAllSpriteRenderer(false);
    for (;;) {
        for (size_t i = 0; i < bulbs.size(); ++i) co_await FadeEvery(i, bulbs.size(), true, BulbRunSeconds);
        co_await FadeEvery(0, 1, false, 3 * BulbRunSeconds);
        co_await NextFrame();
    }
}

// The middle bulb of an odd chain has no partner, and lights only when all fade.
Routine ZDCFairyLightPlay::BothEndingLightUp() {
    SetToStateAllSpriteRenderer(false);
    for (;;) {
        for (size_t i = 0; i < bulbs.size() / 2; ++i)
            for (float t : Kit::Blend(BulbRunSeconds)) {
                Light(i, t, true);
                Light(bulbs.size() - 1 - i, t, true);
                co_await NextFrame();
            }
        co_await FadeEvery(0, 1, false, 3 * BulbRunSeconds);
        co_await NextFrame();
    }
}

void ZDCFairyLightPlay::Describe(TypeBuilder<ZDCFairyLightPlay>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyLightPlay");
    type.Base<ZDBehaviour>();
    type.Field("buttonOn", &ZDCFairyLightPlay::buttonOn);
    type.Field("buttonOff", &ZDCFairyLightPlay::buttonOff);
    type.Field("greenOn", &ZDCFairyLightPlay::greenOn);
    type.Field("greenOff", &ZDCFairyLightPlay::greenOff);
    type.Field("redOn", &ZDCFairyLightPlay::redOn);
    type.Field("redOff", &ZDCFairyLightPlay::redOff);
    type.Field("lightBulbs", &ZDCFairyLightPlay::lightBulbs);
    type.Field("defaultLightBulbColors", &ZDCFairyLightPlay::defaultLightBulbColors);
    type.Field("sound", &ZDCFairyLightPlay::sound);
    type.Field("animationInt", &ZDCFairyLightPlay::animationInt);
}
template struct Registered<ZDCFairyLightPlay>;
