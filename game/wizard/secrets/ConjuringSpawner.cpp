#include "game/wizard/secrets/ConjuringSpawner.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"

// By a distance of its own, so that rewards do not land behind one another.
static void HopAside(ZDDraggableObject& item) { item.Physics()->SetVelocity({Chance().Between(-3.f, 3.f), 5}); }

bool ConjuringSpawner::GenerateBlueprint(Vec2 position) {
    if (!canSpawn || itemsLeft == 0) return false;
    if (Ref<ZDSocket> socket = spawnTarget->Owner().Get<ZDSocket>())
        if (Ref<ZDDraggableObject> last = socket->FirstChild()) {
            socket->Discard(last);
            HopAside(*last);
        }
    return ZDClickSpawner::GenerateBlueprint(position);
}

void ConjuringSpawner::Conjure() {
    if (GenerateNewItemOffsetedAndDrop(0, 0)) HopAside(*SpawnedDraggable());
}

void ConjuringSpawner::Describe(TypeBuilder<ConjuringSpawner>& type) {
    type.Name("Game", "ConjuringSpawner");
    type.Base<ZDClickSpawner>();
    type.Method("Conjure", &ConjuringSpawner::Conjure);
}
template struct Registered<ConjuringSpawner>;
