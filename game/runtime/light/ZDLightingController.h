#pragma once
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDLightingSecondaryLayer;

/// Sits on the main camera, whose picture the light falls on.
class ZDLightingController : public ZDBehaviour {
public:
    static inline Ref<ZDLightingController> Instance;

    Ref<Texture> lightLayerTexture;
    Ref<ZDLightingSecondaryLayer> secondaryLayer;

    Ref<Camera> RenderCamera();
    Color WorldColor() const;  // light where no lamp reaches; white: as without lighting
    void SetWorldColor(Color color);
    void SetLightLayerTexture(Texture* texture);
    void SetSecondaryLayer(ZDLightingSecondaryLayer* layer);

protected:
    void Wake() override;
    void Start() override;

private:
    Ref<Camera> renderCamera;

    Routine YLightTheWorld();

    static void Describe(TypeBuilder<ZDLightingController>& type);
    friend TypeAccess;
};
