#include "game/kit/Objects.h"
#include <algorithm>
#include <cctype>
#include "engine/animation/Animator.h"
#include "engine/animation/StateMachine.h"
#include "engine/core/Log.h"
#include "game/core/objects/SaveFlags.h"

void Kit::Show(SceneObject* object, bool shown) {
    if (object) object->SetActive(shown);
}

void Kit::Enable(Component* component, bool enabled) {
    if (component) component->SetEnabled(enabled);
}

void Kit::PlayState(Animator* animator, const std::string& state) {
    if (animator && !state.empty()) animator->Play(state);
}

void Kit::SendToMachine(SceneObject* object, const std::string& event) {
    if (Ref<StateMachine> machine = object ? object->Get<StateMachine>() : nullptr) machine->SendEvent(event);
}

void Kit::NeverSave(SceneObject* object) {
    if (object) object->hideFlags |= NotSavedFlags;
}

void Kit::ReportSetUp(const std::string& message, const Object* context) {
    Log::Error("<color=red><b>" + message + "</b></color>", context);
}

bool Kit::NameContains(std::string_view name, std::string_view part) {
    auto same = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
    return part.empty() || !std::ranges::search(name, part, same).empty();
}
