#pragma once
#include <memory>
#include <string>
#include <vector>
#include "engine/animation/Ease.h"
#include "engine/animation/FieldPath.h"
#include "engine/content/ContentFile.h"
#include "engine/scene/Asset.h"

namespace engine {

/// The clips of an animator as designers write them, shared by all objects that play them.
class AnimatorFile : public Asset {
public:
    struct Key {
        float time = 0;
        Value value;
        Ease ease = Ease::Linear;
    };                               // the way that leads to it
    using Track = std::vector<Key>;  // by time

    struct Event {
        float time = 0;
        std::string method;
        std::vector<Value> arguments;
    };
    struct Transition {
        int to = -1;
        std::string parameter;
        bool wanted = true;
    };

    struct State {
        std::string name;
        float length = 0;  // seconds
        bool loop = false;
        int next = -1;              // what follows by itself
        std::string offset;         // the parameter that says at which share of its length it starts
        std::vector<Track> tracks;  // one for each of `Fields`, all with a key
        std::vector<Event> events;  // by time
        std::vector<Transition> to;
    };

    const std::vector<FieldPath>& Fields() const { return fields; }  // whatever any state moves
    const std::vector<State>& States() const { return states; }
    const std::vector<Transition>& FromAny() const { return any; }
    int Default() const { return start; }
    int Find(const std::string& state) const;  // -1: there is none

    /// `start` replaces the value of the first key, where a way leads on from there.
    static Value At(const Track& track, float time, const Value& start);

private:
    std::vector<FieldPath> fields;
    std::vector<State> states;
    std::vector<Transition> any;
    int start = 0;

    static Asset* Load(const std::string& name);
    static const bool hasLoader;

    static void Describe(TypeBuilder<AnimatorFile>& type);
    friend TypeAccess;
    friend class AnimatorReader;
};

}
