#include "game/runtime/light/ZDLightingController.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTarget.h"
#include "engine/scene/Routine.h"
#include "game/runtime/light/ZDLight.h"
#include "game/runtime/light/ZDLightingSecondaryLayer.h"

void ZDLightingController::Wake() {
    Instance = this;
    RenderCamera();
}

void ZDLightingController::Start() { StartRoutine(YLightTheWorld()); }

Routine ZDLightingController::YLightTheWorld() {
    while (!secondaryLayer) co_await NextFrame();
    SetWorldColor({1, 1, 1, 1});
}

Ref<Camera> ZDLightingController::RenderCamera() {
    if (!renderCamera) renderCamera = Owner().Get<Camera>();
    return renderCamera;
}

Color ZDLightingController::WorldColor() const {
    if (!secondaryLayer) return {1, 1, 1, 1};
    Color color = ZDLight::AsSeen(secondaryLayer->LightRenderingCamera()->background);
    color.a = 1;
    return color;
}

void ZDLightingController::SetWorldColor(Color color) {
    color.a = 1;
    if (secondaryLayer) secondaryLayer->LightRenderingCamera()->background = ZDLight::AsLight(color);
}

void ZDLightingController::SetLightLayerTexture(Texture* texture) { lightLayerTexture = texture; }
void ZDLightingController::SetSecondaryLayer(ZDLightingSecondaryLayer* layer) { secondaryLayer = layer; }

void ZDLightingController::Describe(TypeBuilder<ZDLightingController>& type) {
    type.Name("Game", "ZDLightingController");
    type.Base<ZDBehaviour>();
    type.Field("lightLayerTexture", &ZDLightingController::lightLayerTexture);
    type.Field("secondaryLayer", &ZDLightingController::secondaryLayer);
    type.Property("WorldColor", &ZDLightingController::WorldColor, &ZDLightingController::SetWorldColor);
}
template struct Registered<ZDLightingController>;
