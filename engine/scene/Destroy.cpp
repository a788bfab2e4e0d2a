// How lives end, a part of LifeCycle.
#include <algorithm>
#include <vector>
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/ClassSteps.h"
#include "engine/scene/frame/Steps.h"

namespace engine {

namespace {
std::vector<Ref<Object>> marked;  // for the end of this frame

struct Doomed {
    int64_t frame;
    Ref<Object> object;
};
std::vector<Doomed> due;

std::vector<Object*> dead;  // whose memory somebody may still use
}

void Destroy(Object* object) {
    if (object) marked.emplace_back(object);
}

void DestroyAfter(Object* object, float seconds) {
    if (object) due.push_back({Clock::Frame() + Clock::Frames(seconds), object});
}

void DestroyNow(Object* object) {
    if (!object || !object->IsAlive()) return;
    if (auto* sceneObject = dynamic_cast<SceneObject*>(object)) LifeCycle::DestroyTrees({&sceneObject, 1});
    else if (auto* component = dynamic_cast<Component*>(object)) LifeCycle::DestroyOne(*component);
    else LifeCycle::DestroyPlain(*object);
}

void Steps::DestroyDue() {
    std::erase_if(due, [](const Doomed& entry) {
        if (entry.frame > Clock::Frame()) return false;
        Destroy(entry.object);
        return true;
    });
}

void Steps::Destroy() {
    for (size_t i = 0; i < marked.size(); ++i) DestroyNow(marked[i]);  // callbacks may mark more
    marked.clear();
    LifeCycle::FreeMemory();
}

namespace {
void CollectAll(const SceneObject& object, std::vector<Component*>& all) {
    for (Component* component : object.Components()) all.push_back(component);
    for (Transform* child : object.Place().Children()) CollectAll(child->Owner(), all);
}

std::vector<Component*> AllOf(const std::vector<SceneObject*>& roots) {
    std::vector<Component*> all;
    for (SceneObject* root : roots) CollectAll(*root, all);
    return all;
}
}

void LifeCycle::DestroyTrees(std::span<SceneObject* const> roots) {
    std::vector<SceneObject*> condemned;  // without those that are in the middle of it already
    for (SceneObject* root : roots)
        if (root->IsAlive() && !root->condemned) {
            root->condemned = true;
            condemned.push_back(root);
        }
    for (SceneObject* root : condemned) Inherit(*root, root->scene);

    std::vector<Component*> all = AllOf(condemned);
    for (Component* component : all)
        if (component->hasRoutines) component->StopRoutines();
    for (Component* component : all)
        if (component->isOn && !BelongsOn(*component)) TurnOff(*component);

    all = AllOf(condemned);  // the callbacks may have moved something out
    for (Component* component : all)
        if (component->owner->doomed) End(*component);

    for (SceneObject* root : condemned) {
        Detach(*root);
        Bury(*root);
    }
}

void LifeCycle::DestroyScenes(std::span<Scene* const> scenes) {
    std::vector<SceneObject*> roots;
    for (Scene* scene : scenes) {
        scene->doomed = true;
        roots.insert(roots.end(), scene->roots.begin(), scene->roots.end());
    }
    DestroyTrees(roots);
    for (Scene* scene : scenes)
        while (!scene->roots.empty()) DestroyTrees(std::vector(scene->roots));  // created meanwhile
    for (Scene* scene : scenes) scene->doomed = false;
}

void LifeCycle::DestroyOne(Component& component) {
    SceneObject& owner = *component.owner;
    if (&component == owner.place) return Log::Error("A transform lives as long as its object", &component);
    if (std::exchange(component.condemned, true)) return;

    if (component.hasRoutines) component.StopRoutines();
    if (component.isOn) TurnOff(component);
    End(component);
    if (!component.IsAlive()) return;  // its callback destroyed the whole object
    std::erase(owner.components, &component);
    if (component.AsPlacer()) {
        Vec3 at = owner.place->Position();
        owner.place->SetPlacer(nullptr);
        owner.place->SetPosition(at);
    }
    Bury(component);
    ++owner.pins;  // `Owner()` stays readable as long as the component
    dead.push_back(&component);
}

void LifeCycle::DestroyPlain(Object& object) {
    object.Die();
    dead.push_back(&object);
}

void LifeCycle::Bury(SceneObject& object) {
    Transform& place = *object.place;
    for (Transform* child : place.children) Bury(*child->owner);
    place.SetFrame(nullptr);
    while (!place.framed.empty()) place.framed.back()->SetFrame(nullptr);
    place.children.clear();
    place.parent = nullptr;
    object.scene = nullptr;
    for (Component* component : object.components) Bury(*component);
    object.Die();
    dead.push_back(&object);
}

void LifeCycle::Bury(Component& component) {
    if (component.hasCalls) component.CancelCalls();
    ClassSteps::Remove(component);
    component.Die();
}

void LifeCycle::FreeMemory() {
    if (!dead.empty()) {
        std::vector<Object*> all;
        all.swap(dead);
        for (Object* object : all)
            if (IsPinned(*object)) dead.push_back(object);
            else Free(object);
    }
    for (ClassSteps& steps : ClassSteps::All()) steps.CloseGaps();
}

bool LifeCycle::IsPinned(const Object& object) {
    auto* sceneObject = dynamic_cast<const SceneObject*>(&object);
    return object.pins > 0 ||
           (sceneObject && std::ranges::any_of(sceneObject->components, [](Component* c) { return c->pins > 0; }));
}

void LifeCycle::Free(Object* object) {
    if (auto* sceneObject = dynamic_cast<SceneObject*>(object)) {
        for (Component* component : sceneObject->components) delete component;
    } else if (auto* component = dynamic_cast<Component*>(object)) {
        --component->owner->pins;
    }
    delete object;
}

}
