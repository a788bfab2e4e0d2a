#include "engine/animation/AnimationName.h"
#include <algorithm>
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorFile.h"
#include "engine/animation/MachineFile.h"
#include "engine/animation/StateMachine.h"
#include "engine/core/Type.h"
#include "engine/scene/Assets.h"

namespace engine {

static bool Knows(const AnimatorFile& file, const std::string& name) {
    auto asks = [&](const AnimatorFile::Transition& way) { return way.parameter == name; };
    return file.Find(name) >= 0 || std::ranges::any_of(file.FromAny(), asks) ||
           std::ranges::any_of(file.States(), [&](const auto& state) { return std::ranges::any_of(state.to, asks); });
}

void CheckAnimatorName(const Animator* animator, const std::string& name, Component& user, ContentCheck& check) {
    auto* file = animator ? dynamic_cast<AnimatorFile*>(animator->controller.Get()) : nullptr;
    if (file && !Knows(*file, name))
        check.Report(user, "", std::string(TypeOf(user).Name()) + " needs \"" + name + "\" in " + file->name);
}

static Ref<MachineFile> MachineOf(const SceneObject& object) {
    const Ref<StateMachine> runner = object.Get<StateMachine>();
    return runner && !runner->machine.empty() ? Assets::Load<MachineFile>(runner->machine) : nullptr;
}

bool NameOf::MachineEvent(const SceneObject& object, const std::string& event) {
    const Ref<MachineFile> machine = MachineOf(object);
    return machine && std::ranges::any_of(machine->States(), [&](const MachineFile::State& state) {
               return std::ranges::any_of(state.on, [&](const auto& way) { return way.first == event; });
           });
}

bool NameOf::MachineVariable(const SceneObject& object, const std::string& variable) {
    const Ref<MachineFile> machine = MachineOf(object);
    const JsonValue* variables = machine ? ContentFile::Read(machine->name)->Root().Find("variables") : nullptr;
    return variables && variables->Find(variable);
}

}
