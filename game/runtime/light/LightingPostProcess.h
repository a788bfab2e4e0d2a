#pragma once
#include "engine/render/CameraEffect.h"
#include "game/core/Engine.h"

/// Draws the camera's picture through a designer's material. It asks for no depth texture: pictures are drawn in order,
/// not by depth, and no shader reads one.
class LightingPostProcess : public CameraEffect {
public:
    Ref<Material> mat;
    Ref<Camera> cam;

    void Paint(Texture& picture, RenderTarget& out) override;

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<LightingPostProcess>& type);
    friend TypeAccess;
};
