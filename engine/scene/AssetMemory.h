#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/fwd.h"

/// Keeps only those pictures and sounds in memory that may be needed soon. Assets from the content never die of it:
/// they lose their bulk and fetch it again when they are drawn or played, so a wrong guess costs time and nothing else.
namespace engine::AssetMemory {

/// What `near` and all below them use is read ahead, in this order. What only `far` use is unloaded, and what the
/// rest of the scene uses stays if it is there. Tidies, as `UnloadUnused` does.
void Focus(std::vector<Ref<SceneObject>> near, std::vector<Ref<SceneObject>> far);

/// At the end of the frame. What was drawn or heard since the last time is spared once more. Loading and unloading
/// a scene ask for it by themselves.
void UnloadUnused();

/// For assets made at run time: destroys it at the first tidying at which no described field refers to it.
void DestroyWhenUnused(Asset& asset);
/// For assets made at run time that code may hold in fields that are not described: not before the scene is replaced.
void DestroyWithScene(Asset& asset);

// For the list of scenes.
void SceneReplaced();
void TidyIfAsked();

}
