// Look-ups of objects and scenes.
#include "engine/core/Type.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"

namespace engine {

namespace {
bool SearchOn(const SceneObject& object, Finder& finder) {
    for (Component* component : object.Components())
        if (void* view = Cast(component, finder.type))
            if (finder.take(finder, *component, view)) return true;
    return false;
}

bool SearchBelow(const SceneObject& object, Inactive inactive, Finder& finder) {
    if (inactive == Inactive::Skip && !object.IsActive()) return false;
    if (SearchOn(object, finder)) return true;
    for (Transform* child : object.Place().Children())
        if (SearchBelow(child->Owner(), inactive, finder)) return true;
    return false;
}
}

void SceneObject::Search(Reach reach, Inactive inactive, Finder&& finder) const {
    if (reach == Reach::On) {
        SearchOn(*this, finder);
    } else if (reach == Reach::Below) {
        if (inactive == Inactive::Include || switchedOn) SearchBelow(*this, inactive, finder);
    } else {
        for (const Transform* place = this->place; place; place = place->Parent())
            if (inactive == Inactive::Include || place->Owner().switchedOn)
                if (SearchOn(place->Owner(), finder)) return;
    }
}

void Scenes::Search(Where where, Inactive inactive, Finder&& finder) {
    auto search = [&](const Scene& scene) {
        for (SceneObject* root : scene.Roots())
            if (SearchBelow(*root, inactive, finder)) return true;
        return false;
    };
    if (where == Where::ActiveScene) {
        search(Active());
        return;
    }
    for (Scene* scene : Loaded())
        if (search(*scene)) return;
    search(Lasting());
}

}
