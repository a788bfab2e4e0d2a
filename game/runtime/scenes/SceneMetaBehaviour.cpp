#include "game/runtime/scenes/SceneMetaBehaviour.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scenes.h"

bool SceneMetaBehaviour::HaveTag(std::string_view tag) const {
    return std::find(_tags.begin(), _tags.end(), tag) != _tags.end();
}

void SceneMetaBehaviour::Describe(TypeBuilder<SceneMetaBehaviour>& type) {
    type.Name("Game", "SceneMeta.SceneMetaBehaviour");
    type.Base<Component>();
    type.Field("_objects", &SceneMetaBehaviour::_objects);
    type.Field("_tags", &SceneMetaBehaviour::_tags);
}
template struct Registered<SceneMetaBehaviour>;

namespace SceneMetaBehaviourExtensions {

bool TryGetMetaBehaviour(Scene& scene, Ref<SceneMetaBehaviour>& behaviour) {
    for (SceneObject* root : scene.Roots())
        if ((behaviour = root->Get<SceneMetaBehaviour>())) return true;
    behaviour = nullptr;
    return false;
}

Ref<SceneMetaBehaviour> CreateSceneMetaBehaviour(Scene& scene) {
    SceneObject& object = SceneObject::Create("SceneMetaBehaviour");
    Scenes::Move(object, scene);
    return &object.Add<SceneMetaBehaviour>();
}

bool HaveTag(Scene& scene, std::string_view tag) {
    Ref<SceneMetaBehaviour> behaviour;
    return TryGetMetaBehaviour(scene, behaviour) && behaviour->HaveTag(tag);
}

}
