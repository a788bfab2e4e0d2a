#pragma once
#include <string>
#include <string_view>
#include <vector>
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Engine.h"

/// What belongs to a scene as a whole: attached assets, which code asks for by type, and tags. It lies on
/// a root object; the first one counts.
class SceneMetaBehaviour : public Component {
public:
    const std::vector<Ref<Object>>& Objects() const { return _objects; }
    const std::vector<std::string>& Tags() const { return _tags; }
    bool HaveTag(std::string_view tag) const;

    template <class T> std::vector<Ref<T>> GetAttachedObjects() const {
        std::vector<Ref<T>> found;
        for (const Ref<Object>& object : _objects)
            if (Ref<T> fitting = As<T>(object)) found.push_back(fitting);
        return found;
    }
    template <class T> bool TryGetAttachedObject(Ref<T>& result) const {
        for (const Ref<Object>& object : _objects)
            if ((result = As<T>(object))) return true;
        return result = nullptr, false;
    }

private:
    std::vector<Ref<Object>> _objects;  // saved
    std::vector<std::string> _tags;     // saved

    static void Describe(TypeBuilder<SceneMetaBehaviour>& type);
    friend TypeAccess;
};

namespace SceneMetaBehaviourExtensions {
bool TryGetMetaBehaviour(Scene& scene, Ref<SceneMetaBehaviour>& behaviour);
Ref<SceneMetaBehaviour> CreateSceneMetaBehaviour(Scene& scene);
bool HaveTag(Scene& scene, std::string_view tag);

template <class T> std::vector<Ref<T>> GetAttachedObjects(Scene& scene) {
    Ref<SceneMetaBehaviour> behaviour;
    return TryGetMetaBehaviour(scene, behaviour) ? behaviour->GetAttachedObjects<T>() : std::vector<Ref<T>>();
}
template <class T> bool TryGetAttachedObject(Scene& scene, Ref<T>& result) {
    Ref<SceneMetaBehaviour> behaviour;
    result = nullptr;
    return TryGetMetaBehaviour(scene, behaviour) && behaviour->TryGetAttachedObject(result);
}
template <class T> bool TryGetAttachedSceneObject(const SceneObject& object, Ref<T>& result) {  // of the object's scene
    result = nullptr;
    return object.InScene() && TryGetAttachedObject(*object.InScene(), result);
}
}
