#include "engine/scene/ChangeList.h"
#include <stdexcept>
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"

namespace engine {

std::array<ChangeList*, 8> ChangeList::lists;

ChangeList::ChangeList() {
    while (number < lists.size() && lists[number]) ++number;
    if (number == lists.size()) throw std::length_error("too many change lists");
    lists[number] = this;
}

ChangeList::~ChangeList() {
    auto forget = [this](auto& forget, Transform& place) -> void {
        place.watchers[number] = 0;
        place.listed &= ~(1 << number);
        for (Transform* child : place.children) forget(forget, *child);
    };
    for (Scene* scene : Scenes::Loaded())
        for (SceneObject* root : scene->Roots()) forget(forget, root->Place());
    for (SceneObject* root : Scenes::Lasting().Roots()) forget(forget, root->Place());
    lists[number] = nullptr;
}

void ChangeList::Watch(SceneObject& object) {
    ++object.Place().watchers[number];
    Put(object.Place());
}

void ChangeList::Unwatch(SceneObject& object) {
    if (object.Place().watchers[number] > 0) --object.Place().watchers[number];
}

void ChangeList::Put(Transform& place) {
    if (place.listed & 1 << number) return;
    place.listed |= 1 << number;
    changed.emplace_back(&place.Owner());
}

void ChangeList::PutOnAll(Transform& place) {
    for (size_t i = 0; i < lists.size(); ++i)
        if (place.watchers[i]) lists[i]->Put(place);
}

SceneObject* ChangeList::Next() {
    while (next < changed.size()) {
        SceneObject* object = changed[next++];
        if (!object) continue;
        Transform& place = object->Place();
        place.listed &= ~(1 << number);
        place.World();
        if (place.watchers[number]) return object;
    }
    changed.clear();
    next = 0;
    return nullptr;
}

}
