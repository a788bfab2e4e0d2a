#include "game/runtime/light/ZDLightingController.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Painter.h"
#include "engine/render/RenderTarget.h"
#include "engine/scene/Routine.h"
#include "engine/ui/Canvas.h"
#include "game/runtime/light/ZDLight.h"
#include "game/runtime/light/ZDLightingSecondaryLayer.h"

void ZDLightingController::Wake() {
    Instance = this;
    RenderCamera();
    textureMaterial = Material::Create("Particles/Multiply (Double)");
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

bool ZDLightingController::ChangesPicture() const {
    return lightLayerTexture && (!secondaryLayer || secondaryLayer->LightRenderingCamera()->IsEnabled());
}

bool ZDLightingController::Spares(const Sortable& canvas) const {
    return Canvas::Root(canvas.Owner())->place != CanvasPlace::Room;
}

void ZDLightingController::Paint(Texture& picture, RenderTarget& out) {
    if (!lightLayerTexture) return Painter::Copy(picture, out);
    textureMaterial->SetTexture(Material::Property("_MainTex"), {lightLayerTexture});
    Painter::Fill(out, *textureMaterial, &picture);
}

void ZDLightingController::Describe(TypeBuilder<ZDLightingController>& type) {
    type.Name("Game", "ZDLightingController");
    type.Base<CameraEffect>();
    type.Field("lightLayerTexture", &ZDLightingController::lightLayerTexture);
    type.Field("secondaryLayer", &ZDLightingController::secondaryLayer);
    type.Property("WorldColor", &ZDLightingController::WorldColor, &ZDLightingController::SetWorldColor);
}
template struct Registered<ZDLightingController>;
