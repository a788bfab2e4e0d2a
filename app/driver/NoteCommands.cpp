#include <memory>
#include <vector>
#include "app/driver/Commands.h"
#include "app/driver/Described.h"
#include "app/driver/Paths.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"

using namespace engine;

static JsonValue::List notedLines, notedEvents;

namespace {

/// Hears one event of one object.
class Ear : public Tracked {
public:
    Ear(Object& object, const std::string& event) : object(&object), event(event) { engine::Listen(object, event, this, &Ear::Hear); }

private:
    void Hear(std::span<const Value> arguments) {
        JsonValue::List args;
        for (const Value& argument : arguments) args.push_back(Described::ToJson(argument));
        notedEvents.push_back({JsonValue::Map{
            {"frame", {Clock::Frame()}}, {"path", Described::Path(object)},
            {"component", {std::string(TypeOf(*object).Name())}}, {"event", {event}}, {"args", {args}}}});
    }

    Ref<Object> object;
    std::string event;
};

}

void Commands::HearLog() {
    engine::Log::OnLine.Add(+[](const LogLine& line) {
        static constexpr const char* levels[] = {"info", "warning", "error", "exception"};
        notedLines.push_back({JsonValue::Map{{"level", {std::string(levels[static_cast<int>(line.level)])}}, {"text", {line.text}}}});
    });
}

JsonValue Commands::Log(Words&) { return {std::exchange(notedLines, {})}; }

JsonValue Commands::Events(Words&) { return {std::exchange(notedEvents, {})}; }

JsonValue Commands::Listen(Words& words) {
    static std::vector<std::unique_ptr<Ear>> ears;
    Object& object = Paths::Find(words.Next("a path"));
    std::vector<Object*> heard;
    if (!words.IsEmpty()) heard.push_back(&Paths::Component(object, words.Next("a component")));
    else if (auto* owner = dynamic_cast<SceneObject*>(&object)) heard.assign(owner->Components().begin(), owner->Components().end());
    else heard.push_back(&object);
    for (Object* component : heard)
        for (const Type* type = &TypeOf(*component); type; type = type->base)
            for (const EventInfo& event : type->events) ears.push_back(std::make_unique<Ear>(*component, event.name));
    return {};
}

JsonValue Commands::Sounds(Words&) {
    std::vector<Ref<AudioSource>> sources;
    Scenes::All(sources);
    JsonValue::List playing;
    for (AudioSource* source : sources)
        if (source->IsPlaying())
            playing.push_back({JsonValue::Map{{"clip", Described::Path(source->Clip())}, {"volume", Described::Number(source->volume)},
                                              {"loop", {source->loop}}, {"position", Described::Number(source->Position())}}});
    return {playing};
}
