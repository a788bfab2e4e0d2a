#pragma once
#include <algorithm>
#include <string>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Engine.h"

/// Counts the raises of an event that names only its sender.
struct Heard : Tracked {
    int count = 0;

    explicit Heard(Event<Object*>& event) { event.Add(this, &Heard::Note); }
    void Note(Object*) { ++count; }
};

/// Collects warnings and errors while it lives.
struct Complaints : Tracked {
    std::string text;

    Complaints() { Log::OnLine.Add(this, &Complaints::Note); }
    void Note(const LogLine& line) {
        if (line.level != LogLine::Level::Info) text += line.text + "\n";
    }
    std::string Take() { return std::exchange(text, ""); }
};

/// A silent clip of half a second.
inline AudioClip* TestClip(const std::string& name) { return AudioClip::Create(name, 24000, 1, 48000); }

inline int VoicesOf(const std::string& clip) {
    return static_cast<int>(std::ranges::count(PlayingSounds(), clip, &PlayingSound::clip));
}
