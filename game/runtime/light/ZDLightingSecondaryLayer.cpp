#include "game/runtime/light/ZDLightingSecondaryLayer.h"
#include <algorithm>
#include "engine/core/LentList.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Painter.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Screen.h"
#include "engine/render/order/DrawOrder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/runtime/light/ZDLight.h"
#include "game/runtime/light/ZDLightingController.h"

void ZDLightingSecondaryLayer::Wake() { Instance = this; }

void ZDLightingSecondaryLayer::Start() {
    renderTexture = RenderTarget::Create(1, 1, PixelFormat::HalfFloats);
    LightRenderingCamera()->background = ZDLight::AsLight({1, 1, 1, 1});  // or the first picture would be black
    StartRoutine(YJoinTheController());
}

void ZDLightingSecondaryLayer::OnDestroyed() { Destroy(renderTexture); }

Routine ZDLightingSecondaryLayer::YJoinTheController() {
    while (!ZDLightingController::Instance) co_await NextFrame();
    ZDLightingController::Instance->SetSecondaryLayer(this);
    ZDLightingController::Instance->SetLightLayerTexture(renderTexture);
    Place().SetPosition({});
    Camera& camera = *LightRenderingCamera();
    camera.SetTarget(renderTexture);
    camera.cullingMask = lightLayers;
    camera.depth = -999;
    material = Material::Create("Particles/~Additive-Multiply");
    material->SetColor(Material::Property("_TintColor"), {1, 1, 1, 1});
}

Ref<Camera> ZDLightingSecondaryLayer::LightRenderingCamera() {
    if (!lightRenderingCamera) lightRenderingCamera = Owner().Get<Camera>();
    return lightRenderingCamera;
}

void ZDLightingSecondaryLayer::SetLightRenderingCamera(Camera* camera) { lightRenderingCamera = camera; }

/// Before the drawing, not after it, so that the light is never a picture behind.
bool ZDLightingSecondaryLayer::Advance() {
    if (!material || !LightRenderingCamera()) return false;
    FollowTheView();
    lightRenderingCamera->SetEnabled(IsLightNeeded());
    if (Ref<ZDLightingController> controller = ZDLightingController::Instance)
        controller->RenderCamera()->light = lightRenderingCamera->IsEnabled() ? lightRenderingCamera : nullptr;
    return false;
}

bool ZDLightingSecondaryLayer::ChangesPicture() const { return material && material->Tint() != Color(1, 1, 1, 1); }

void ZDLightingSecondaryLayer::FollowTheView() {
    Ref<Camera> view = ZDLightingController::Instance ? ZDLightingController::Instance->RenderCamera() : nullptr;
    if (!view) return;
    const Vec2 size = Screen::Size() / 2;  // light has soft edges, and a quarter of the pixels is drawn much sooner
    renderTexture->Resize(static_cast<int>(size.x), static_cast<int>(size.y));
    lightRenderingCamera->farClip = view->farClip;
    lightRenderingCamera->nearClip = view->nearClip;
    lightRenderingCamera->SetOrthographicSize(view->OrthographicSize());
    lightRenderingCamera->SetViewport(view->Viewport());
}

bool ZDLightingSecondaryLayer::IsLightNeeded() {
    if (ZDLightingController::Instance && ZDLightingController::Instance->WorldColor() != Color(1, 1, 1, 1))
        return true;
    const Camera& lights = *lightRenderingCamera;
    const Vec3 at = lights.Place().World().at;
    LentList<const DrawOrder::Entry*> found;
    DrawOrder::FindInView(*found, lights.cullingMask, at,
                          {lights.OrthographicSize() * lights.Aspect(), lights.OrthographicSize()});
    return std::ranges::any_of(*found, [&](const DrawOrder::Entry* entry) { return lights.Shows(*entry->renderer); });
}

void ZDLightingSecondaryLayer::Paint(Texture& picture, RenderTarget& out) {
    Painter(out, {0, 0, 1, 1}).Clear({0, 0, 0, 1});
    material->SetTexture(Material::Property("_MainTex"), {&picture});
    Painter::Fill(out, *material);
}

void ZDLightingSecondaryLayer::Describe(TypeBuilder<ZDLightingSecondaryLayer>& type) {
    type.Name("Game", "ZDLightingSecondaryLayer");
    type.Base<CameraEffect>();
    type.Field("material", &ZDLightingSecondaryLayer::material);
    type.Field("renderTexture", &ZDLightingSecondaryLayer::renderTexture);
    type.Field("lightRenderingCamera", &ZDLightingSecondaryLayer::lightRenderingCamera);
    type.Field("lightLayers", &ZDLightingSecondaryLayer::lightLayers);
}
template struct Registered<ZDLightingSecondaryLayer>;
