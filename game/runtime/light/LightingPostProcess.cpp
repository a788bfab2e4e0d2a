#include "game/runtime/light/LightingPostProcess.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Painter.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"

void LightingPostProcess::Start() { cam = Owner().Get<Camera>(); }

void LightingPostProcess::Paint(Texture& picture, RenderTarget& out) {
    if (!mat) return Painter::Copy(picture, out);
    mat->SetTexture(Material::Property("_MainTex"), {&picture});
    Painter::Fill(out, *mat);
}

void LightingPostProcess::Describe(TypeBuilder<LightingPostProcess>& type) {
    type.Name("Game", "LightingPostProcess");
    type.Base<CameraEffect>();
    type.Field("mat", &LightingPostProcess::mat);
}
template struct Registered<LightingPostProcess>;
