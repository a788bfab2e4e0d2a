#pragma once
#include "engine/scene/fwd.h"

namespace engine {

/// Whether `a` comes before `b` when all scenes are walked from their first root on, parents before
/// children and lasting objects last. False for the same object.
bool ComesBefore(const SceneObject& a, const SceneObject& b);

/// Among the loaded scenes; the lasting objects' own comes last.
long RankOfScene(const Scene* scene);

}
