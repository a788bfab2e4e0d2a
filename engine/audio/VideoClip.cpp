#include "engine/audio/VideoClip.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/Theora.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/scene/Assets.h"

namespace engine {

const bool VideoClip::hasLoader = Assets::AddLoader(TypeOf<VideoClip>(), Load);

/// Says nothing about a damaged film: the player does, when somebody wants to see it.
Asset* VideoClip::Load(const std::string& name) {
    const Files::Path path = Files::IsPlainName(name) ? Files::FindContent("videos/" + name + ".ogv") : "";
    if (path.empty()) return nullptr;
    auto* clip = new VideoClip;
    clip->file = std::make_shared<const Bytes>(Files::ReadAll(path));
    Theora film(clip->file);
    if (film.Width() == 0) return clip;
    clip->width = film.Width();
    clip->height = film.Height();
    clip->length = static_cast<float>(film.CountPictures() / film.Rate());
    clip->sound = Assets::Load<AudioClip>(name);
    return clip;
}

void VideoClip::Describe(TypeBuilder<VideoClip>& type) {
    type.Name("Engine", "VideoClip");
    type.Base<Asset>();
}

}

template struct Registered<engine::VideoClip>;
