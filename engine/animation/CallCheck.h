#pragma once
#include <string>
#include "engine/core/Value.h"
#include "engine/scene/fwd.h"

namespace engine {

/// For the content check: throws unless a component of the object has the method, and unless a state that the
/// argument names for an animator or a machine is there. An argument that is not known yet is nothing.
void RequireAnswer(SceneObject& object, const std::string& method, const Value& argument);

}
