#pragma once
#include <string>
#include "engine/animation/fwd.h"
#include "engine/content/ContentCheck.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// The name of a state that a class plays on an animator, or of a parameter that it sets there. It is stated once,
/// beside the code that uses it, and the content check reports an animator that lacks it:
///
///     static const AnimatorName<Door> Open("open", [](Door& door) { return door.animator; });
///     ...
///     animator->Play(Open);
///
/// Without a function it is the animator of the same object.
template <class T> struct AnimatorName : std::string {
    using FindAnimator = Ref<Animator> (*)(T& subject);

    explicit AnimatorName(
        const char* name, FindAnimator find = [](T& subject) { return subject.Owner().template Get<Animator>(); })
        : std::string(name) {
        ContentCheck::AddWith<T>([name = std::string(name), find](T& subject, ContentCheck& check) {
            CheckAnimatorName(find(subject).Get(), name, subject, check);
        });
    }
};

void CheckAnimatorName(const Animator* animator, const std::string& name, Component& user, ContentCheck& check);

namespace NameOf {  // for a `ContentName`
bool MachineEvent(const SceneObject& object, const std::string& event);
bool MachineVariable(const SceneObject& object, const std::string& variable);
}

}
