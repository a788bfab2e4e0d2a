/*
 * Collects log lines and events while the game runs and hands them out when a command asks;
 * `Sounds` instead looks at what is playing right now. The log is noted only after `HearLog`, and
 * events only for objects given to `Listen`, which then creates an `Ear` for each event. Both
 * write into global `Notes`, which hold finished JSON rather than references to what happened.
 */
#include <memory>
#include <vector>
#include "app/driver/Commands.h"
#include "app/driver/Paths.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"

using namespace engine;

namespace {

/// What happened since the last question, in JSON.
class Notes {
public:
    // The list stays open between notes; the first note after a `MoveTo` starts a new one. `write`
    // fills in the members of a map that is opened and closed here.
    template <class F> void Add(F write) {
        if (isEmpty) {
            list = Answer();
            list.BeginList();
        }
        isEmpty = false;
        list.BeginMap();
        write(list);
        list.EndMap();
    }
    // Writes an empty list when there is nothing. Otherwise it closes the collected list and
    // appends its text as it is, and the flag makes the next `Add` begin afresh.
    void MoveTo(Answer& answer) {
        if (isEmpty) {
            answer.BeginList();
            return answer.EndList();
        }
        list.EndList();
        answer.text += list.text;
        isEmpty = true;
    }

private:
    Answer list;
    bool isEmpty = true;
};

// Kept apart, so that asking for one does not empty the others.
Notes notedLines, notedProblems, notedEvents;

/// Hears one event of one object.
class Ear : public Tracked {
public:
    // Registers its own address as the listener, so an `Ear` must stay where it was created.
    Ear(Object& object, const std::string& event) : object(&object), event(event) {
        engine::Listen(object, event, this, &Ear::Hear);
    }

private:
    void Hear(std::span<const Value> arguments) {
        notedEvents.Add([&](Answer& note) {
            note.Name("frame");
            note.Integer(Clock::Frame());
            note.Name("path");
            note.Path(object);
            note.Name("component");
            note.Text(TypeOf(*object).Name());
            note.Name("event");
            note.Text(event);
            note.Name("args");
            note.BeginList();
            for (const Value& argument : arguments) note.Any(argument);
            note.EndList();
        });
    }

    Ref<Object> object;
    std::string event;
};

}

void Commands::HearLog() {
    // The plus turns the lambda into a plain function pointer; it can capture nothing and
    // therefore uses the global notes.
    engine::Log::OnLine.Add(+[](const LogLine& line) {
        // Indexed by the number of the line's level, so the names must follow the order of
        // `LogLine::Level`.
        static constexpr const char* levels[] = {"info", "warning", "error", "exception"};
        auto write = [&](Answer& note) {
            note.Name("level");
            note.Text(levels[static_cast<int>(line.level)]);
            note.Name("text");
            note.Text(line.text);
        };
        notedLines.Add(write);
        // Warnings and worse stand in both lists.
        if (line.level != LogLine::Level::Info) notedProblems.Add(write);
    });
}

void Commands::Log(Words&, Answer& answer) { notedLines.MoveTo(answer); }

void Commands::Problems(Words&, Answer& answer) { notedProblems.MoveTo(answer); }

void Commands::Events(Words&, Answer& answer) { notedEvents.MoveTo(answer); }

void Commands::Listen(Words& words, Answer&) {
    // Held by pointer, since a growing vector would otherwise move the ears away from their
    // registered addresses. They are kept until the program ends, and a repeated request adds
    // further ears.
    static std::vector<std::unique_ptr<Ear>> ears;
    Object& object = Paths::Find(words.Next("a path"));
    std::vector<Object*> heard = Paths::Components(object);
    // Without a component's name, all components of the object are heard.
    if (!words.IsEmpty()) heard = {&Paths::Component(object, words.Next("a component"))};
    // Goes up through the base types, so inherited events are heard too.
    for (Object* component : heard)
        for (const Type* type = &TypeOf(*component); type; type = type->base)
            for (const EventInfo& event : type->events) ears.push_back(std::make_unique<Ear>(*component, event.name));
}

void Commands::Sounds(Words& words, Answer& answer) {
    bool onlyHeard = words.TakeIf("heard");
    std::vector<Ref<AudioSource>> sources;
    Scenes::All(sources);
    answer.BeginList();
    for (AudioSource* source : sources) {
        if (!source->IsPlaying()) continue;
        const AudioSource::Gains gains = source->GainsFor(AudioListener::Current());
        // Gains depend on the current listener; a source counts as heard if either side gets
        // anything.
        if (onlyHeard && gains.left <= 0 && gains.right <= 0) continue;
        answer.BeginMap();
        answer.Name("clip");
        answer.Path(source->Clip());
        answer.Name("volume");
        answer.Float(source->volume);
        answer.Name("heard");
        // The louder side stands for the sound: gains of 0.2 and 0.6 are shown as 0.6.
        answer.Float(std::max(gains.left, gains.right));
        answer.Name("loop");
        answer.Bool(source->loop);
        answer.Name("position");
        answer.Float(source->Position());
        answer.EndMap();
    }
    answer.EndList();
}
