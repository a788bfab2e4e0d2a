#include "game/wizard/secrets/ConjuringSpawner.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Lists.h"

bool ConjuringSpawner::GenerateBlueprint(Vec2 position) {
    if (canSpawn && itemsLeft != 0 && Candidates(1).empty()) CallOneBack();
    return ZDClickSpawner::GenerateBlueprint(position);
}

void ConjuringSpawner::CallOneBack() {
    Ref<ZDDraggableObject> chosen;
    for (const auto& identifier : ZDUtilities::FindAllComponentsOfType<ZDIdentifier>()) {
        if (!Kit::Contains(blueprintsToSpawn, identifier->ID)) continue;
        Ref<ZDDraggableObject> item = identifier->Owner().Get<ZDDraggableObject>();
        if (item && !item->isMoving && (!chosen || chosen->HaveASocketParent())) chosen = item;
    }
    if (chosen) chosen->DestroyMe();
}

void ConjuringSpawner::Describe(TypeBuilder<ConjuringSpawner>& type) {
    type.Name("Game", "ConjuringSpawner");
    type.Base<ZDClickSpawner>();
    type.Method("Conjure", &ConjuringSpawner::Conjure);
}
template struct Registered<ConjuringSpawner>;
