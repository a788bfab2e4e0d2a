#include "engine/film/FilmOnCamera.h"
#include "engine/core/TypeBuilder.h"
#include "engine/film/VideoPlayer.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Painter.h"
#include "engine/render/RenderTarget.h"
#include "engine/scene/SceneObject.h"

namespace engine {

FilmOnCamera& FilmOnCamera::On(Camera& camera) {
    Ref<FilmOnCamera> effect = camera.Owner().Get<FilmOnCamera>();
    return effect ? *effect : camera.Owner().Add<FilmOnCamera>();
}

bool FilmOnCamera::ChangesPicture() const {
    return player && player->IsPlaying() && player->output == VideoPlayer::Output::Camera && player->targetCamera &&
           &player->targetCamera->Owner() == &Owner();
}

void FilmOnCamera::Paint(Texture& picture, RenderTarget& out) {
    Painter::Copy(picture, out);
    Ref<Texture> film = player->Texture();
    if (!material) material = Material::Create("Sprites/Default");
    material->SetTexture(Material::Property("_MainTex"), {film});
    const float half =
        0.5f * static_cast<float>(film->Height() * out.Width()) / static_cast<float>(film->Width() * out.Height());
    Painter(out, {0, -0.5f, 1, 1})
        .Quad({{0, -half}, {1, -half}, {0, half}, {1, half}}, {{0, 0}, {1, 0}, {0, 1}, {1, 1}}, *material,
              {1, 1, 1, player->cameraAlpha});
}

void FilmOnCamera::OnDestroyed() { DestroyNow(material); }

void FilmOnCamera::Describe(TypeBuilder<FilmOnCamera>& type) {
    type.Name("Engine", "FilmOnCamera");
    type.Base<CameraEffect>();
    type.NeverSaved();
}

}

template struct Registered<engine::FilmOnCamera>;
