#include "game/household/fittings/ZDELightSwitch.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Objects.h"
#include "game/runtime/light/ZDLight.h"

void ZDELightSwitch::OnPointerDown(Object*, Vec2) {
    Kit::EachBelow<ZDLight>(lights, Inactive::Skip, [](ZDLight& light) { light.SwitchTheLight(true); });
}

void ZDELightSwitch::Describe(TypeBuilder<ZDELightSwitch>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDELightSwitch");
    type.Base<ZDInteractive>();
    type.Field("lights", &ZDELightSwitch::lights);
}
template struct Registered<ZDELightSwitch>;
