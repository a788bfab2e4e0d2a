#pragma once
#include "engine/physics/LayerMask.h"
#include "engine/render/CameraEffect.h"
#include "game/core/Engine.h"

/// Sits on the camera that draws only lamps and light areas. It follows the main camera's view, and rests while
/// that shows nothing that is lit differently: most rooms have no light of their own.
class ZDLightingSecondaryLayer : public CameraEffect {
public:
    static inline Ref<ZDLightingSecondaryLayer> Instance;

    Ref<Material> material;
    Ref<RenderTarget> renderTexture;
    LayerMask lightLayers;

    Ref<Camera> LightRenderingCamera();
    void SetLightRenderingCamera(Camera* camera);

    bool Advance() override;
    bool ChangesPicture() const override;  // only when somebody tints the light
    void Paint(Texture& picture, RenderTarget& out) override;

protected:
    void Wake() override;
    void Start() override;
    void OnDestroyed() override;

private:
    Ref<Camera> lightRenderingCamera;

    Routine YJoinTheController();
    void FollowTheView();
    bool IsLightNeeded();

    static void Describe(TypeBuilder<ZDLightingSecondaryLayer>& type);
    friend TypeAccess;
};
