#include "game/wizard/secrets/ConjuringSpawner.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"

// By a distance of its own, so that rewards do not land behind one another.
void ConjuringSpawner::Conjure() {
    if (GenerateNewItemOffsetedAndDrop(0, 0))
        SpawnedDraggable()->Physics()->SetVelocity({Chance().Between(-3.f, 3.f), 5});
}

void ConjuringSpawner::Describe(TypeBuilder<ConjuringSpawner>& type) {
    type.Name("Game", "ConjuringSpawner");
    type.Base<ZDClickSpawner>();
    type.Method("Conjure", &ConjuringSpawner::Conjure);
}
template struct Registered<ConjuringSpawner>;
