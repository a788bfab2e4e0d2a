#include "engine/animation/CallCheck.h"
#include <stdexcept>
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorFile.h"
#include "engine/animation/MachineFile.h"
#include "engine/animation/StateMachine.h"
#include "engine/audio/AudioSource.h"
#include "engine/content/ContentCheck.h"
#include "engine/core/BoundCall.h"
#include "engine/core/Type.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"

namespace engine {

namespace {
/// The mistake in a call that names a state; empty when there is none.
std::string MissingState(Object& target, const std::string& method, const Value& argument) {
    auto* state = std::get_if<std::string>(&argument.content);
    if (!state) return "";
    if (auto* animator = dynamic_cast<Animator*>(&target); animator && method == "Play") {
        auto* file = dynamic_cast<AnimatorFile*>(animator->controller.Get());
        if (file && file->Find(*state) < 0) return file->name + " has no state \"" + *state + "\"";
    }
    if (auto* machine = dynamic_cast<StateMachine*>(&target); machine && method == "SetState") {
        Ref<MachineFile> file = Assets::Load<MachineFile>(machine->machine);
        if (file && file->Find(*state) < 0) return file->name + " has no state \"" + *state + "\"";
    }
    return "";
}

/// A state machine calls what is below it by name.
bool CanStart(AudioSource& source, ContentCheck& check) {
    if (source.playOnAwake || source.Owner().Above<StateMachine>()) return true;
    bool isUsed = false;
    for (Component* component : check.All<Component>())
        check.ForEachReference(*component, [&](const std::string&, const Type&, Object& target) {
            if (&target == &source) isUsed = true;
        });
    return isUsed;
}

const bool areLoopsHeard = ContentCheck::Add<AudioSource>([](AudioSource& source, ContentCheck& check) {
    if (source.loop && source.Clip() && !CanStart(source, check))
        check.Report(source, "loop", "nothing starts this loop; playOnAwake does");
});

const bool areBoundStatesChecked = ContentCheck::Add<Component>([](Component& component, ContentCheck& check) {
    check.ForEachCall(component, [&](const std::string& event, const BoundCall& call) {
        std::string mistake = call.on ? MissingState(*call.on, call.method, call.with) : "";
        if (!mistake.empty()) check.Report(component, event, mistake);
    });
});
}

void RequireAnswer(SceneObject& object, const std::string& method, const Value& argument) {
    bool isAnswered = false;
    for (Component* component : object.Components()) {
        if (!TypeOf(*component).Method(method)) continue;
        isAnswered = true;
        if (std::string mistake = MissingState(*component, method, argument); !mistake.empty())
            throw std::invalid_argument(mistake);
    }
    if (!isAnswered) throw std::invalid_argument(object.name + " has no method \"" + method + "\"");
}

}
