#pragma once
#include "engine/core/Color.h"
#include "engine/render/CameraEffect.h"
#include "game/core/Engine.h"

class ZDLightingSecondaryLayer;

/// Sits on the main camera and multiplies its picture by the light.
class ZDLightingController : public CameraEffect {
public:
    static inline Ref<ZDLightingController> Instance;

    Ref<Texture> lightLayerTexture;
    Ref<ZDLightingSecondaryLayer> secondaryLayer;

    Ref<Camera> RenderCamera();
    Color WorldColor() const;  // light where no lamp reaches; white: as without lighting
    void SetWorldColor(Color color);
    void SetLightLayerTexture(Texture* texture);
    void SetSecondaryLayer(ZDLightingSecondaryLayer* layer);

    bool ChangesPicture() const override;
    bool Spares(const Sortable& canvas) const override;  // the interface is never in the dark
    void Paint(Texture& picture, RenderTarget& out) override;

protected:
    void Wake() override;
    void Start() override;

private:
    Ref<Camera> renderCamera;
    Ref<Material> textureMaterial;

    Routine YLightTheWorld();

    static void Describe(TypeBuilder<ZDLightingController>& type);
    friend TypeAccess;
};
