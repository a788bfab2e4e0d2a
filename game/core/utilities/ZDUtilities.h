#pragma once
#include <algorithm>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>
#include "engine/core/Random.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/utilities/Rectangle.h"

class ZDDraggableObject;
class ZDIdentifier;
class ZDSocket;

/// The toolbox of the game's objects. Searches of whole scenes include inactive objects.
namespace ZDUtilities {
Vec2 PointerWorldPosition();
uint32_t Hash(std::string_view text);
int32_t Hash2(std::string_view text);  // `Hash` as a signed number
void QuickSort(SortingGroup* sg, int order);
int GetOrderByY(float y);                    // lower things are drawn in front; below 0 all alike
int GetOrderByY(float y, float halfHeight);  // for a view of that height

// ---- one object
Ref<ZDIdentifier> GetIdentifier(SceneObject& object);  // none, and a line in the log, when it has none
Ref<ZDIdentifier> GetIdentifier(Component& component);
bool GetIdentifier(SceneObject& object, Ref<ZDIdentifier>& identifier);  // logs nothing
bool GetIdentifier(Component& component, Ref<ZDIdentifier>& identifier);
int IndexOnSceneObject(const Component& component);

template <class T> bool Fill(const SceneObject& object, Ref<T>& found) {
    found = object.Get<T>();
    return found;
}
template <class T> bool Fill(const Component& component, Ref<T>& found) { return Fill(component.Owner(), found); }
template <class T> bool FillFromParent(const Component& component, Ref<T>& found) {
    found = component.Owner().Above<T>();
    return found;
}
template <class T> void ComponentSetActive(SceneObject* object, bool enabled) {
    if (!object) return;
    if (Ref<T> component = object->Get<T>()) component->SetEnabled(enabled);
}
template <class T, class F> void ComponentsSetActive(Component* component, bool enabled, F shouldSet) {
    std::vector<Ref<T>> all;
    if (component) component->Owner().AllOn(all);
    for (const Ref<T>& each : all)
        if (shouldSet(*each)) each->SetEnabled(enabled);
}

// ---- hierarchy; a place in the world is kept
bool IsBlueprint(const SceneObject& object);
bool IsChildOf(const Component& obj, const Component& target);  // or on the same object
bool HasParent(const Component* obj);
void SetParent(Component& obj, Component* parent);
// Upright and at its own size: it leans, swells and is mirrored only as long as what it is on does.
void SetParentUpright(Component& obj, Component* parent);
void FreeTransform(Component& obj);
Ref<Transform> FindParent(Transform& transform, std::string_view name);  // begins with itself
float GetDepth(const Transform& transform);

// Every ancestor up to and with `stopWhen`.
template <class F> void IterateParents(Transform& transform, F onParent, Transform* stopWhen = nullptr) {
    for (Transform* current = &transform; current != stopWhen && current->Parent(); current = current->Parent())
        onParent(*current->Parent());
}
// The nearest T at or above; `onParent` may end the way with false.
template <class T, class F> Ref<T> IterateParents(Transform& transform, F onParent) {
    for (Transform* current = &transform;; current = current->Parent()) {
        if (Ref<T> found = current->Owner().Get<T>()) return found;
        if (!current->Parent() || !onParent(*current->Parent())) return nullptr;
    }
}
template <class T> int CountComponentsParents(const Component& component, const Component* stopWhen = nullptr) {
    const Transform* last = stopWhen ? &stopWhen->Place() : nullptr;
    int count = 0;
    std::vector<Ref<T>> here;
    for (Transform* current = &component.Place(); current; current = current->Parent()) {
        current->Owner().AllOn(here);
        count += static_cast<int>(here.size());
        if (current == last && (current != &component.Place() || &component == last)) break;
    }
    return count;
}

// ---- whole scenes
std::vector<Ref<Transform>> GetAllSceneObjects();
std::vector<Ref<Component>> GetAllComponents();
template <class T> std::vector<Ref<T>> FindAllComponentsOfType(bool fromAllScenes = true) {
    std::vector<Ref<T>> all;
    Scenes::All(all, fromAllScenes ? Where::Loaded : Where::ActiveScene, Inactive::Include);
    return all;
}
template <class T> std::vector<Ref<T>> FindAllComponentsOfType(const Scene& scene) {
    std::vector<Ref<T>> all, below;
    for (SceneObject* root : scene.Roots()) {
        root->AllBelow(below, Inactive::Include);
        all.insert(all.end(), below.begin(), below.end());
    }
    return all;
}
template <class T, class F> void LoopTrough(const Scene& scene, F action) {
    for (const Ref<T>& each : FindAllComponentsOfType<T>(scene))
        if (each) action(*each);
}
template <class T> Ref<T> FindComponentOfType(const Scene& scene) {
    for (SceneObject* root : scene.Roots())
        if (Ref<T> found = root->Below<T>(Inactive::Include)) return found;
    return nullptr;
}
template <class T> Ref<T> FindComponent() { return Scenes::First<T>(Where::ActiveScene, Inactive::Include); }
template <class T, class F> Ref<T> FindComponent(F isOk) {
    for (const Ref<T>& each : FindAllComponentsOfType<T>(false))
        if (isOk(*each)) return each;
    return nullptr;
}
template <class T> std::vector<Ref<T>> FindAllComponentsOfTypeRecursive(const Transform& parent) {
    return parent.Owner().AllBelow<T>(Inactive::Include);
}
template <class T, class F> std::vector<Ref<T>> FindAllComponentsOfTypeRecursive(const Transform& parent, F isOk) {
    std::vector<Ref<T>> all = FindAllComponentsOfTypeRecursive<T>(parent);
    std::erase_if(all, [&](const Ref<T>& each) { return !isOk(*each); });
    return all;
}

// ---- sprites
// What the object's sprites cover, at scale 1. `customSpriteRenderer` is measured alone, whatever its state.
// The rectangle `IsEmpty` when there was nothing to measure.
Rectangle CalculateBoundsFromRenderers(const SceneObject& object, const SpriteRenderer* customSpriteRenderer = nullptr,
                                       const std::function<bool(const SpriteRenderer&)>& shouldIgnore = {});
Rectangle CalculateBoundsFromRenderers(const Component& component,
                                       const SpriteRenderer* customSpriteRenderer = nullptr);
Ref<Mesh> SpriteToMesh(const Sprite& sprite);
// Puts a draggable again where its tag says, in the socket that holds it.
void SocketTagTransform(ZDSocket* socket, ZDDraggableObject* draggable, bool disableDragCollider = true);

// ---- lists
template <class T> void Shuffle(std::vector<T>& list, Random& random = Chance()) {
    for (int n = static_cast<int>(list.size()); n > 1; --n) std::swap(list[random.Below(0, n)], list[n - 1]);
}
template <class T> void Shuffle(std::vector<T>& list, uint32_t seed) {  // the same order each time
    Random random(seed);
    Shuffle(list, random);
}

// The entries of a sorted list that equal `element`: the one that halving the list finds, then those before it, the
// nearest first, then those behind it. `comparer` tells whether its first argument comes first.
template <class T, class C = std::less<>>
std::vector<T> BinarySearchRange(const std::vector<T>& list, const T& element, C comparer = {}) {
    for (size_t low = 0, high = list.size(); low < high;) {
        const size_t found = low + (high - 1 - low) / 2;
        if (comparer(list[found], element)) {
            low = found + 1;
        } else if (comparer(element, list[found])) {
            high = found;
        } else {
            std::vector<T> range{list[found]};
            for (size_t i = found; i > 0 && !comparer(list[i - 1], element); --i) range.push_back(list[i - 1]);
            for (size_t i = found + 1; i < list.size() && !comparer(element, list[i]); ++i) range.push_back(list[i]);
            return range;
        }
    }
    return {};
}
template <class T, class C = std::less<>, class F = bool (*)(const T&)>
void BinarySearchRemove(
    std::vector<T>& list, const T& element, C comparer = {}, F shouldRemove = [](const T&) { return true; },
    bool breakAtFirst = false) {
    auto [first, last] = std::equal_range(list.begin(), list.end(), element, comparer);
    if (!breakAtFirst) list.erase(std::remove_if(first, last, shouldRemove), last);
    else if (auto found = std::find_if(first, last, shouldRemove); found != last) list.erase(found);
}

// ---- time, in milliseconds of the real clock
double MeasureTime(const std::function<void()>& method);
double MeasureTime(const std::function<void()>& method, const std::string& text);  // logs the time too
}
