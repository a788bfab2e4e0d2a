#include "engine/scene/frame/ClassSteps.h"
#include <algorithm>
#include <unordered_map>
#include "engine/scene/Component.h"

namespace engine {

std::vector<ClassSteps>& ClassSteps::All() {
    static auto& all = *new std::vector<ClassSteps>([] {
        std::vector<ClassSteps> all;
        for (const Type* type : Type::All())
            if (type->hasUpdate || type->hasLateUpdate) all.emplace_back(*type);
        std::stable_partition(all.begin(), all.end(), [](const ClassSteps& steps) { return steps.type->goesFirst; });
        return all;
    }());
    return all;
}

ClassSteps& ClassSteps::Of(const Type& type) {
    static auto& byType = *new std::unordered_map<const Type*, ClassSteps*>([] {
        std::unordered_map<const Type*, ClassSteps*> byType;
        for (ClassSteps& steps : All()) byType[steps.type] = &steps;
        return byType;
    }());
    return *byType.at(&type);
}

void ClassSteps::Add(Component& component) {
    if (!component.type->hasUpdate && !component.type->hasLateUpdate) return;
    ClassSteps& steps = Of(*component.type);
    component.step = static_cast<int>(steps.members.size());
    steps.members.push_back(&component);
}

void ClassSteps::SetRunning(Component& component, bool value) {
    if (component.step >= 0) Of(*component.type).running.Set(static_cast<size_t>(component.step), value);
}

void ClassSteps::Remove(Component& component) {
    if (component.step < 0) return;
    SetRunning(component, false);
    ClassSteps& steps = Of(*component.type);
    steps.members[static_cast<size_t>(component.step)] = nullptr;
    component.step = -1;
    ++steps.gone;
}

void ClassSteps::CloseGaps() {
    if (gone <= members.size() / 4) return;
    running.CloseGaps(members, [](Component& component, size_t place) { component.step = static_cast<int>(place); });
    gone = 0;
}

}
