#include "game/wizard/brewing/NamedThings.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/camera/ZDCameraManager.h"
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

Ref<ZDDraggableObject> HeldNamedThing(bool (*fits)(std::string_view text)) {
    for (const Ref<IInput>& input : ZDCameraManager::Instance()->GetCurrentObjects()) {
        auto* thing = dynamic_cast<ZDDraggableObject*>(input.Get());
        Ref<ZDEDataHolder> holder = thing ? thing->Owner().Get<ZDEDataHolder>() : nullptr;
        if (holder && thing->isMoving && fits(holder->strings)) return thing;
    }
    return nullptr;
}
