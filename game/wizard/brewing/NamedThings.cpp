#include "game/wizard/brewing/NamedThings.h"
#include "engine/core/LentList.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/objects/ZDDraggableObject.h"

std::vector<Ref<ZDDraggableObject>> FindNamedThings(bool (*fits)(std::string_view text)) {
    std::vector<Ref<ZDEDataHolder>> holders;
    Scenes::All(holders, Where::ActiveScene, Inactive::Include);
    std::vector<Ref<ZDDraggableObject>> things;
    for (const auto& holder : holders)
        if (auto thing = holder->Owner().Get<ZDDraggableObject>(); thing && fits(holder->strings))
            things.push_back(thing);
    return things;
}

// Asked in each frame.
Ref<ZDDraggableObject> HeldNamedThing(bool (*fits)(std::string_view text)) {
    LentList<Ref<ZDEDataHolder>> holders;
    Scenes::All(*holders, Where::ActiveScene);
    for (const Ref<ZDEDataHolder>& holder : *holders)
        if (auto thing = holder->Owner().Get<ZDDraggableObject>(); thing && thing->isMoving && fits(holder->strings))
            return thing;
    return nullptr;
}
