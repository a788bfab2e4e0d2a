#pragma once
#include <array>
#include <string>
#include <string_view>
#include "engine/core/LentList.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Engine.h"

// What props do to objects that a designer may have left out, or that may be gone: none is ignored.
namespace Kit {

void Show(SceneObject* object, bool shown = true);
inline void Hide(SceneObject* object) { Show(object, false); }
void Enable(Component* component, bool enabled = true);
void PlayState(Animator* animator, const std::string& state);
void SendToMachine(SceneObject* object, const std::string& event);
void NeverSave(SceneObject* object);  // with everything below it; references to it are saved as none

/// Logs a mistake in the set-up, in red.
void ReportSetUp(const std::string& message, const Object* context);
bool NameContains(std::string_view name, std::string_view part);  // whatever the letter case

/// Calls `act(T&)` for each T at and below the object. It may destroy or move what it likes.
template <class T, class F> void EachBelow(const SceneObject* object, Inactive inactive, F act) {
    if (!object) return;
    LentList<Ref<T>> all;
    object->AllBelow(*all, inactive);
    for (const Ref<T>& each : *all)
        if (each) act(*each);
}

/// The first T, from the front, on an object whose collider contains the point.
template <class T> Ref<T> FindAt(Vec2 point, LayerMask mask) {
    std::array<RayHit, 32> hits;
    int count = engine::Physics::RayAll(point, {}, 0, mask, hits);
    for (int i = 0; i < count; ++i)
        if (Ref<T> found = hits[i].collider->Owner().template Get<T>()) return found;
    return nullptr;
}

}
