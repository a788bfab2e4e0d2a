#include "engine/animation/AnimatorFile.h"
#include <algorithm>
#include "engine/animation/Animator.h"
#include "engine/animation/CallCheck.h"
#include "engine/content/ContentBuilder.h"
#include "engine/content/ContentCheck.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// Reads an animator's file. Whatever is wrong is reported and left out.
class AnimatorReader : ContentBuilder {
public:
    AnimatorReader(const ContentFile& file, AnimatorFile& to) : ContentBuilder(file), to(to) {}

    void ReadAll() {
        const JsonValue& root = file.Root();
        Try(root, [&] {
            for (auto& [key, value] : Members(root))
                if (key != "default" && key != "states" && key != "any")
                    throw Misfit(value, "an animator has no " + key);
            for (auto& [name, json] : Members(*root.Find("states"))) to.states.push_back({name});
        });
        Try(root, [&] { to.start = StateIn(*root.Find("default")); });
        for (size_t i = 0; i < to.states.size(); ++i) {
            const JsonValue& json = *root.Find("states")->Find(to.states[i].name);
            Try(json, [&] { ReadState(to.states[i], json); });
        }
        if (auto* any = root.Find("any")) ReadTransitions(to.any, *any);
        FillGaps(*root.Find("states"));
    }

private:
    AnimatorFile& to;
    std::vector<std::string> names;  // of the fields

    static const JsonValue::Map& Members(const JsonValue& json) {
        if (auto* map = json.As<JsonValue::Map>()) return *map;
        throw Misfit(json, "is no map");
    }
    static const JsonValue::List& Items(const JsonValue& json, size_t fewest = 0, size_t most = SIZE_MAX) {
        auto* list = json.As<JsonValue::List>();
        if (!list || list->size() < fewest || list->size() > most) throw Misfit(json, "is no list of the right length");
        return *list;
    }
    template <class T> T Plain(const JsonValue& json) {
        T value{};
        Read(StorageOf<T>(), &value, json);
        return value;
    }

    int StateIn(const JsonValue& json) {
        const int state = to.Find(Plain<std::string>(json));
        if (state < 0) throw Misfit(json, "there is no such state");
        return state;
    }

    void ReadState(AnimatorFile::State& state, const JsonValue& json) {
        for (auto& [key, value] : Members(json))
            Try(value, [&] {
                if (key == "length") state.length = Plain<float>(value);
                else if (key == "loop") state.loop = Plain<bool>(value);
                else if (key == "next") state.next = StateIn(value);
                else if (key == "offset") state.offset = Plain<std::string>(value);
                else if (key == "to") ReadTransitions(state.to, value);
                else if (key == "events")
                    for (auto& event : Items(value)) Try(event, [&] { ReadEvent(state, event); });
                else if (key == "tracks")
                    for (auto& [name, track] : Members(value)) Try(track, [&] { ReadTrack(state, name, track); });
                else throw Misfit(value, "a state has no " + key);
            });
        if (state.length <= 0)  // as long as what happens in it
            for (auto& track : state.tracks)
                if (!track.empty()) state.length = std::max(state.length, track.back().time);
        std::ranges::stable_sort(state.events, {}, &AnimatorFile::Event::time);
        for (auto& event : state.events) event.time = std::min(event.time, state.length);
    }

    void ReadTransitions(std::vector<AnimatorFile::Transition>& list, const JsonValue& json) {
        for (auto& item : Items(json))
            Try(item, [&] {
                auto& parts = Items(item, 2, 2);
                AnimatorFile::Transition transition{StateIn(parts[0]), Plain<std::string>(parts[1])};
                if (transition.parameter.starts_with('!')) {
                    transition.wanted = false;
                    transition.parameter.erase(0, 1);
                }
                list.push_back(std::move(transition));
            });
    }

    void ReadEvent(AnimatorFile::State& state, const JsonValue& json) {
        auto& parts = Items(json, 2, 3);
        AnimatorFile::Event event{Plain<float>(parts[0]), Plain<std::string>(parts[1]), {}};
        if (parts.size() == 3) {
            const JsonValue& constant = parts[2];
            const Storage& storage = constant.As<bool>()          ? StorageOf<bool>()
                                     : constant.As<std::string>() ? StorageOf<std::string>()
                                                                  : StorageOf<double>();
            event.arguments.push_back(ReadArgument(&storage, constant));
        }
        state.events.push_back(std::move(event));
    }

    void ReadTrack(AnimatorFile::State& state, const std::string& name, const JsonValue& json) {
        size_t number = static_cast<size_t>(std::ranges::find(names, name) - names.begin());
        if (number == names.size()) {
            to.fields.emplace_back(json, name);
            names.push_back(name);
        }
        AnimatorFile::Track track;
        for (auto& item : Items(json, 1)) {
            auto& parts = Items(item, 2, 3);
            AnimatorFile::Key key{Plain<float>(parts[0]), ReadArgument(&to.fields[number].StoredAs(), parts[1])};
            if (parts.size() == 3) key.ease = Plain<Ease>(parts[2]);
            if (!track.empty() && key.time < track.back().time) throw Misfit(item, "comes before the last one");
            track.push_back(std::move(key));
        }
        state.tracks.resize(std::max(state.tracks.size(), number + 1));
        state.tracks[number] = std::move(track);
    }

    /// What a state does not move is as at the start of the default state. The object itself gives no pose
    /// of rest: a save may have caught it half-way.
    void FillGaps(const JsonValue& json) {
        if (to.states.empty()) return;
        for (auto& state : to.states) state.tracks.resize(to.fields.size());
        const auto& rest = to.states[static_cast<size_t>(to.start)];
        for (size_t i = 0; i < to.fields.size(); ++i) {
            if (rest.tracks[i].empty())
                file.Report(json, "the default state does not say where " + names[i] + " rests");
            for (auto& state : to.states)
                if (state.tracks[i].empty() && !rest.tracks[i].empty())
                    state.tracks[i] = {{0, rest.tracks[i].front().value}};
        }
    }
};

const bool AnimatorFile::hasLoader = Assets::AddLoader(TypeOf<AnimatorFile>(), Load);

Asset* AnimatorFile::Load(const std::string& name) {
    if (!ContentFile::Exists(name)) return nullptr;
    auto file = ContentFile::Read(name);
    if (!file->Root().Find("states") || !file->Root().Find("default")) return nullptr;
    auto* animator = new AnimatorFile;
    AnimatorReader(*file, *animator).ReadAll();
    return animator;
}

int AnimatorFile::Find(const std::string& state) const {
    const auto found = std::ranges::find(states, state, &State::name);
    return found == states.end() ? -1 : static_cast<int>(found - states.begin());
}

Value AnimatorFile::At(const Track& track, float time, const Value& start) {
    const auto after = std::ranges::upper_bound(track, time, {}, &Key::time);
    if (after == track.end()) return track.back().value;
    const bool isFirst = after - track.begin() < 2;
    const Key& from = isFirst ? track.front() : *std::prev(after);
    const float u = time > from.time ? Eased(after->ease, (time - from.time) / (after->time - from.time)) : 0;
    return std::visit(
        [&](const auto& a) -> Value {
            using T = std::decay_t<decltype(a)>;
            if constexpr (std::is_same_v<T, double> || std::is_same_v<T, Vec2> || std::is_same_v<T, Vec3> ||
                          std::is_same_v<T, Color>)
                if (auto* b = std::get_if<T>(&after->value.content)) return a + (*b - a) * u;
            return from.value;
        },
        isFirst && !start.IsNothing() ? start.content : from.value.content);
}

static const bool isAnimatorChecked = ContentCheck::Add<Animator>([](Animator& animator, ContentCheck& check) {
    if (!animator.controller) return;
    auto* file = dynamic_cast<AnimatorFile*>(animator.controller.Get());
    if (!file) return check.Report(animator, "controller", animator.controller->name + " holds no moves");
    SceneObject& own = animator.Owner();
    for (FieldPath field : file->Fields()) {
        field.Bind(field.object.empty() ? &own : FindBelow(own, field.object));
        if (!field.IsBound())
            check.Report(animator, "controller",
                         file->name + " moves what " + own.name + " lacks" +
                             (field.object.empty() ? "" : ", at " + field.object));
    }
    for (const AnimatorFile::State& state : file->States())
        for (const AnimatorFile::Event& event : state.events)
            if (animator.fireEvents)
                RequireAnswer(own, event.method, event.arguments.empty() ? Value() : event.arguments[0]);
});

void AnimatorFile::Describe(TypeBuilder<AnimatorFile>& type) {
    type.Name("Engine", "AnimatorFile");
    type.Base<Asset>();
}

}

template struct Registered<engine::AnimatorFile>;
