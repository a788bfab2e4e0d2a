#include "game/core/camera/ZDCameraEffects.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/render/Painter.h"
#include "engine/render/RenderTarget.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/visibility/ZDUserInterface.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"

Ref<ZDCameraEffects> ZDCameraEffects::instance;

Ref<ZDCameraEffects> ZDCameraEffects::Instance() { return instance; }
void ZDCameraEffects::Wake() { instance = this; }
void ZDCameraEffects::Start() {
    material = Material::Create("Sprites/Default");
    if (auto game = ZDGameManager::Instance()) game->unfocused.Add(this, &ZDCameraEffects::HandlePause);
}
void ZDCameraEffects::OnDestroyed() { Destroy(tempTexture); }

void ZDCameraEffects::BeginTransition(bool useTransparency) {
    auto cameraManager = ZDCameraManager::Instance();
    if (cameraManager && ZDGeneralGameManager::Instance()->IsStartRoom(cameraManager->CurrentRoom())) return;
    if (!instance || instance->ChangesPicture()) return;
    instance->useTransparency = useTransparency;
    instance->transition = true;
}

bool ZDCameraEffects::IsTransitioning() { return instance && instance->opacity != 1; }

bool ZDCameraEffects::Advance() {
    if (transition) return true;
    if (!tempTexture) return false;
    if (opacity == 1) HideOtherUI(nullptr);
    Fade();
    if (opacity == 0) End();
    return false;
}

// Slow at first, then faster and faster.
void ZDCameraEffects::Fade() {
    opacity -= Clock::FrameTime / 5;
    if (opacity <= 0) opacity = 0;
    else opacity /= (1 - opacity) / 10 + 1;
}

void ZDCameraEffects::End() {
    ShowOtherUI();
    transition = false;
    opacity = 1;
    Destroy(tempTexture);
    tempTexture = nullptr;
}

void ZDCameraEffects::Paint(Texture& picture, RenderTarget& out) {
    Painter::Copy(picture, out);
    if (transition) {
        tempTexture = RenderTarget::Create(out.Width(), out.Height());
        Painter::Copy(picture, *tempTexture);
        transition = false;
    }
    if (!tempTexture) return;
    material->SetTexture(Material::Property("_MainTex"), {tempTexture});
    auto shape = [](const Texture& of) { return static_cast<float>(of.Width()) / static_cast<float>(of.Height()); };
    const float low = (opacity - 1) / 5, high = 1 - low;
    const float left = 0.5f - (0.5f - low) * shape(*tempTexture) / shape(out);  // the window may have changed its shape
    auto draw = [&](const Color& color) {
        Painter(out, {0, 0, 1, 1})
            .Quad({{left, low}, {1 - left, low}, {left, high}, {1 - left, high}}, {{0, 0}, {1, 0}, {0, 1}, {1, 1}},
                  *material, color);
    };
    if (useTransparency) draw({1, 1, 1, opacity});
    else draw({opacity, opacity, opacity, 1});
}

void ZDCameraEffects::HideOtherUI(ZDUserInterface* myInterface) {
    ZDUserInterface::HideAll(disabledInterfaces, myInterface);
}
void ZDCameraEffects::ShowOtherUI() { ZDUserInterface::ShowAgain(disabledInterfaces); }

void ZDCameraEffects::Describe(TypeBuilder<ZDCameraEffects>& type) {
    type.Name("Game", "Zandrel.Core.ZDCameraEffects");
    type.Base<CameraEffect>();
    type.NeverSaved();
    type.Method("BeginTransition", &ZDCameraEffects::Begin);
    type.Method("BeginTransition", &ZDCameraEffects::BeginWith);
}
template struct Registered<ZDCameraEffects>;
