#include "engine/film/VideoClip.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/Vorbis.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/film/Theora.h"
#include "engine/scene/Assets.h"

namespace engine {

const bool VideoClip::hasLoader = Assets::AddLoader(TypeOf<VideoClip>(), Load);

/// Says nothing about a damaged film: the player does, when somebody wants to see it.
Asset* VideoClip::Load(const std::string& name) {
    const Files::Path path = Files::IsPlainName(name) ? Files::FindContent("videos/" + name + ".ogv") : "";
    if (path.empty()) return nullptr;
    auto* clip = new VideoClip;
    clip->Read(Files::ReadAll(path));
    if (clip->width > 0) clip->sound = Assets::Load<AudioClip>(name);
    return clip;
}

VideoClip* VideoClip::FromFile(const std::string& name, Bytes file) {
    auto* clip = new VideoClip;
    clip->name = name;
    clip->Read(std::move(file));
    if (clip->isWhole && Vorbis::ReadHead(*clip->file).channels > 0)
        clip->sound = AudioClip::FromFile(name, *clip->file);
    return clip;
}

void VideoClip::Read(Bytes bytes) {
    file = std::make_shared<const Bytes>(std::move(bytes));
    Theora film(file);
    if (film.Width() == 0) return;
    width = film.Width();
    height = film.Height();
    length = static_cast<float>(film.CountPictures() / film.Rate());
    isWhole = film.HasEnded();
}

void VideoClip::Describe(TypeBuilder<VideoClip>& type) {
    type.Name("Engine", "VideoClip");
    type.Base<Asset>();
}

}

template struct Registered<engine::VideoClip>;
