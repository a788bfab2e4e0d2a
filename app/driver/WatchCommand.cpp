#include <algorithm>
#include <set>
#include <unordered_map>
#include <vector>
#include "app/driver/Commands.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/math/Box.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/FrameLoop.h"

using namespace engine;

namespace {
/// What is seen of a picture, as far as a child would call it the same.
struct Look {
    Box bounds;
    int32_t sprite = 0;
    Color color;

    bool IsLike(const Look& other) const {
        Vec2 low = bounds.Min() - other.bounds.Min(), high = bounds.Max() - other.bounds.Max(), size = bounds.Size();
        float least = std::min(0.02f, 0.02f * size.Length());  // two pixels; of what is small, less
        return std::max(low.Length(), high.Length()) <= least && sprite == other.sprite && color == other.color;
    }
};
using Looks = std::unordered_map<int32_t, Look>;  // by the picture's number

bool IsShownSomewhere(const Renderer& picture) {
    return picture.IsEnabled() && picture.Owner().IsActiveInHierarchy() && picture.WorldBounds().extents != Vec3{};
}

Looks LooksNow(bool wherever = false) {
    static std::vector<Ref<Renderer>> pictures;
    Scenes::All(pictures);
    Looks looks;
    for (const Ref<Renderer>& picture : pictures) {
        if (!(wherever ? IsShownSomewhere(*picture) : picture->IsVisible())) continue;
        Look& look = looks[picture->Id()];
        look.bounds = picture->WorldBounds();
        if (auto* sprite = dynamic_cast<const SpriteRenderer*>(picture.Get())) {
            look.sprite = sprite->sprite ? sprite->sprite->Id() : 0;
            look.color = sprite->color;
        }
    }
    return looks;
}

void AddDifferent(const Looks& looks, const Looks& others, std::set<int32_t>& different) {
    for (const auto& [id, look] : looks)
        if (auto other = others.find(id); other == others.end() || !look.IsLike(other->second)) different.insert(id);
}

/// The voices that reach the listener, and how far they are.
std::unordered_map<int32_t, float> VoicesNow() {
    static std::vector<Ref<AudioSource>> sources;
    Scenes::All(sources);
    std::unordered_map<int32_t, float> voices;
    for (const Ref<AudioSource>& source : sources) {
        if (!source->IsPlaying()) continue;
        const AudioSource::Gains gains = source->GainsFor(AudioListener::Current());
        constexpr float Least = 0.02f;
        if (std::max(gains.left, gains.right) > Least) voices[source->Id()] = source->Position();
    }
    return voices;
}
}

/// Like `step`, and tells what a child saw `moved` and heard beginning to `sound` meanwhile.
void Commands::Watch(Words& words, Answer& answer) {
    std::set<int32_t> moved;
    std::set<std::string> sounds;
    Looks looks = LooksNow();
    auto voices = VoicesNow();
    for (int left = static_cast<int>(words.NextNumber("the number of frames")); left > 0; --left) {
        FrameLoop::Step(1);
        auto voicesNow = VoicesNow();
        for (const auto& [id, position] : voicesNow) {
            auto before = voices.find(id);
            if (before != voices.end() && before->second <= position) continue;
            auto* source = dynamic_cast<AudioSource*>(Object::Find(id));
            if (source && source->Clip() && !(source->loop && before != voices.end()))
                sounds.insert(source->Clip()->name);
        }
        voices.swap(voicesNow);
        if (left % 5 && left > 1) continue;  // nothing flashes up for less
        Looks looksNow = LooksNow();
        AddDifferent(looks, looksNow, moved);
        AddDifferent(looksNow, looks, moved);
        looks.swap(looksNow);
    }
    answer.BeginMap();
    answer.Name("moved");
    answer.BeginList();
    for (int32_t id : moved)
        if (Object* picture = Object::Find(id)) answer.Path(picture);
    answer.EndList();
    answer.Name("sounds");
    answer.BeginList();
    for (const std::string& sound : sounds) answer.Text(sound);
    answer.EndList();
    answer.EndMap();
}

/// The pictures that are shown in a room, wherever the camera is.
void Commands::Pictures(Words& words, Answer& answer) {
    const std::string room = words.Next("a room") + "/";
    answer.BeginList();
    for (const auto& [id, look] : LooksNow(true)) {
        auto* picture = dynamic_cast<const Renderer*>(Object::Find(id));
        if (!picture->Owner().Path().starts_with(room)) continue;
        answer.BeginMap();
        answer.Name("path");
        answer.Path(&picture->Owner());
        answer.Name("from");
        answer.Plain(Vec2(look.bounds.Min()));
        answer.Name("to");
        answer.Plain(Vec2(look.bounds.Max()));
        answer.Name("picture");
        answer.Path(Object::Find(look.sprite));
        answer.Name("color");
        answer.Plain(look.color);
        answer.EndMap();
    }
    answer.EndList();
}
