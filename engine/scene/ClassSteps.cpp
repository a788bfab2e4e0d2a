#include "engine/scene/ClassSteps.h"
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
    steps.running.push_back(nullptr);
    steps.inBlock.resize(steps.running.size() / BlockSize + 1);
}

void ClassSteps::Put(size_t place, Component* component) {
    if (running[place]) --inBlock[place / BlockSize];
    if (component) ++inBlock[place / BlockSize];
    running[place] = component;
}

void ClassSteps::SetRunning(Component& component, bool value) {
    if (component.step >= 0) Of(*component.type).Put(static_cast<size_t>(component.step), value ? &component : nullptr);
}

void ClassSteps::Remove(Component& component) {
    if (component.step < 0) return;
    ClassSteps& steps = Of(*component.type);
    steps.members[component.step] = nullptr;
    steps.Put(static_cast<size_t>(component.step), nullptr);
    component.step = -1;
    ++steps.gone;
}

void ClassSteps::CloseGaps() {
    if (gone <= members.size() / 4) return;
    std::erase(members, nullptr);
    for (size_t i = 0; i < members.size(); ++i) {
        size_t before = static_cast<size_t>(members[i]->step);     // never to the left of its new place
        Component* component = running[before];
        Put(before, nullptr);
        Put(i, component);
        members[i]->step = static_cast<int>(i);
    }
    running.resize(members.size());
    gone = 0;
}

}
