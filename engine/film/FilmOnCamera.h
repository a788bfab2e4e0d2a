#pragma once
#include "engine/core/Ref.h"
#include "engine/film/fwd.h"
#include "engine/render/CameraEffect.h"

namespace engine {

/// Lays a player's film over all that a camera draws: across the full width, centred, in its own shape.
/// It does nothing while that player does not play to this camera.
class FilmOnCamera : public CameraEffect {
public:
    Ref<VideoPlayer> player;

    static FilmOnCamera& On(Camera& camera);  // added when it has none

    bool ChangesPicture() const override;
    void Paint(Texture& picture, RenderTarget& out) override;

protected:
    void OnDestroyed() override;

private:
    Ref<Material> material;

    static void Describe(TypeBuilder<FilmOnCamera>& type);
    friend TypeAccess;
};

}
