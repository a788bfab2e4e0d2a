#include "game/household/fire/ZDEConstantSpawnerFireExtesion.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDConstantSpawner.h"
#include "game/household/fire/ZDEFire.h"
#include "game/household/museum/ZDECookHam.h"
#include "game/kit/Objects.h"

void ZDEConstantSpawnerFireExtesion::Start() {
    if (constSpawner) constSpawner->OnDraggableSpawned.Add(this, &ZDEConstantSpawnerFireExtesion::HandleDraggable);
}

void ZDEConstantSpawnerFireExtesion::HandleDraggable(Object*, ZDDraggableObject* spawned) {
    if (!needsFire) return;
    // While somebody keeps the first plank, that keeps its fire, too: another plank comes with its own.
    Ref<SceneObject> flames = spawned->Owner().Below<ZDEFire>(Inactive::Include) ? nullptr : fire.Target();
    if (flames && !ZDECookHam::Keeps(*flames)) {
        flames->Place().SetParent(&spawned->Sprites()->Place());
        flames->Place().SetPosition({0, 0, -9});
    }
    Kit::EachBelow<BoxCollider>(&spawned->Owner(), Inactive::Skip, [](BoxCollider& box) { box.SetEnabled(true); });
    if (Ref<ZDSocket> socket = spawned->Owner().Below<ZDSocket>()) socket->DiscardAll();
}

void ZDEConstantSpawnerFireExtesion::Describe(TypeBuilder<ZDEConstantSpawnerFireExtesion>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEConstantSpawnerFireExtesion");
    type.Base<ZDBehaviour>();
    type.Field("constSpawner", &ZDEConstantSpawnerFireExtesion::constSpawner);
    type.Field("needsFire", &ZDEConstantSpawnerFireExtesion::needsFire);
    type.Field("fire", &ZDEConstantSpawnerFireExtesion::fire);
}
template struct Registered<ZDEConstantSpawnerFireExtesion>;
