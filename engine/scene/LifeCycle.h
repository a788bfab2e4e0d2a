#pragma once
#include <span>
#include <string>
#include "engine/scene/fwd.h"

namespace engine {

/// The only caller of the components' callbacks. One call that activates something wakes all it reaches and
/// then enables it: parents before children, siblings in order, components in order. Each is asked again at
/// its turn, because the callbacks before it may have changed everything.
class LifeCycle {
public:
    // For those who build whole trees: content files, copies, saves. What stands in no scene sleeps, so a tree
    // is built loose, filled and bound, and wakes as one when it enters.

    /// In no scene, as blueprints are.
    static SceneObject& CreateLoose(std::string name, SceneObject* parent = nullptr);
    static SceneObject& CopyLoose(const SceneObject& source);                      // under the same name
    static SceneObject& CopyBare(const SceneObject& source, SceneObject* parent);  // without components and children

    /// The trees become the last roots of the scene. All wake, then all are enabled, in order.
    static void Enter(std::span<SceneObject* const> roots, Scene& scene);

    /// Adds exactly this one: what it requires is on the object already, or follows.
    static Component& AddAsleep(SceneObject& object, const Type& type);

    // For this folder only. Whoever changed a switch, a parent or a scene passes the change on.

    static bool Attach(SceneObject& object, SceneObject* parent,
                       Scene* scene);  // as the last one; answers like Inherit
    static void Detach(SceneObject& object);
    static void Reorder(SceneObject& object, int index);      // among its siblings
    static bool Inherit(SceneObject& object, Scene* scene);   // from above, as far down as anything changes
    static void Follow(std::span<SceneObject* const> roots);  // then the callbacks, for everything below
    static void Follow(Component& component);

    static void StartPending();
    static void Update();
    static void LateUpdate();
    static void Pause(bool paused);
    static void Focus(bool focused);

    static void DestroyTrees(std::span<SceneObject* const> roots);  // as one
    static void DestroyScenes(std::span<Scene* const> scenes);
    static void DestroyOne(Component& component);
    static void DestroyPlain(Object& object);
    static void FreeMemory();

private:
    static bool BelongsOn(const Component& component);
    static bool IsReached(const Component& component);  // by activity, whatever its own switch says
    static void Wake(Component& component);
    static void TurnOn(Component& component);
    static void TurnOff(Component& component);
    static void Collect(SceneObject& object, bool inactiveToo);
    static void End(Component& component);
    static void Bury(SceneObject& object);
    static void Bury(Component& component);
    static bool IsPinned(const Object& object);
    static void Free(Object* object);

    static void Report(const Component& component, const char* callback);  // the error being caught
    template <class... A>
    static void Call(Component& component, const char* name, void (Component::*callback)(A...), A... arguments);
    template <void (Component::*step)()> static void RunSteps(const char* name, bool Type::*has);
    template <class... A> static void Tell(const char* name, void (Component::*callback)(A...), A... arguments);
};

}
