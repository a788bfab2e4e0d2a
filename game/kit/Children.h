#pragma once
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Lists.h"

namespace Kit {

/// For props that know their parts by their order. None when there are too few.
inline Ref<SceneObject> ChildAt(const SceneObject& object, int index) {
    Transform* child = At(object.Place().Children(), index);
    return child ? &child->Owner() : nullptr;
}

}
