#include "game/runtime/light/ZDLight.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Color.h"
#include "engine/render/SpriteRenderer.h"

void ZDLight::Wake() { SetActive(true); }

void ZDLight::SetActive(bool value) {
    active = value;
    if (spriteRenderer) spriteRenderer->SetEnabled(value);
    else Log::Error("SpriteRenderer not defined!", &Owner());
}

void ZDLight::SwitchTheLight(bool callEvents) {
    SetActive(!active);
    if (!callEvents) return;
    switchedOn.Raise();
    switchedOff.Raise();
    switched.Raise(active);
}

Color ZDLight::color() const {
    if (spriteRenderer) return AsSeen(spriteRenderer->color);
    Log::Error("SpriteRenderer not defined!", &Owner());
    return {1, 1, 1, 1};
}

void ZDLight::SetColor(Color value) {
    if (spriteRenderer) spriteRenderer->color = AsLight(value);
    else Log::Error("SpriteRenderer not defined!", &Owner());
}

Color ZDLight::AsLight(Color seen) { return {seen.r * Full, seen.g * Full, seen.b * Full, seen.a}; }
Color ZDLight::AsSeen(Color light) { return {light.r / Full, light.g / Full, light.b / Full, light.a}; }

void ZDLight::Describe(TypeBuilder<ZDLight>& type) {
    type.Name("Game", "ZDLight");
    type.Base<ZDBehaviour>();
    type.Field("spriteRenderer", &ZDLight::spriteRenderer);
    type.Event("switchedOn", &ZDLight::switchedOn);
    type.Event("switchedOff", &ZDLight::switchedOff);
    type.Event("switched", &ZDLight::switched);
    type.Field("active", &ZDLight::active);
    type.Method("SwitchTheLight", &ZDLight::SwitchTheLight);
}
template struct Registered<ZDLight>;
