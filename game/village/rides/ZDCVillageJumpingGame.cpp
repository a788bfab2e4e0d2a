#include "game/village/rides/ZDCVillageJumpingGame.h"
#include <algorithm>
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"

namespace {
float FeetOffsetOf(ZDDraggableObject& doll) { return doll.Physics()->SupportCollider()->Offset().y; }

bool IsAtFeetOf(const ZDPlacementCollider& platform, ZDDraggableObject& doll) {
    return std::abs(platform.WorldPositionY() - (doll.WorldPositionY() + FeetOffsetOf(doll))) < 0.229f;
}

void LightPlatform(const ZDPlacementCollider& platform, bool lit) {
    Kit::Enable(platform.Owner().Get<SpriteRenderer>(), lit);
}
}

void ZDCVillageJumpingGame::Start() {
    if (!FillFromCildren(socket)) return;
    // Not `OnDraggableDragOverMe`: that one comes before the doll has followed the finger.
    socket->OnDraggableHoldOverMe.Add(this, &ZDCVillageJumpingGame::HandleHoldOverMe);
    socket->OnDraggableExitOverMe.Add(this, &ZDCVillageJumpingGame::HandleExitOverMe);
    socket->OnReceivedObject.Add(this, &ZDCVillageJumpingGame::HandleReceivedObject);
    Kit::EachBelow<ZDPlacementCollider>(&Owner(), Inactive::Skip, [this](ZDPlacementCollider& platform) {
        platform.OnLayerUpdate.Add(this, &ZDCVillageJumpingGame::LightPlatforms);  // somebody came or left
    });
    LightPlatforms();  // it may have been saved with a doll held over it
}

void ZDCVillageJumpingGame::HandleHoldOverMe(Object*, ZDDraggableObject*, Vec2) { LightPlatforms(); }

void ZDCVillageJumpingGame::HandleExitOverMe(Object*, ZDDraggableObject*, Vec2) { StartRoutine(DisableAllSr()); }

Routine ZDCVillageJumpingGame::DisableAllSr() {
    co_await Seconds(0.15f);
    LightPlatforms();
}

// Each finger may hold a doll here.
void ZDCVillageJumpingGame::LightPlatforms() {
    const std::vector<Ref<IInput>> held = ZDCameraManager::Instance()->GetCurrentObjects();
    Kit::EachBelow<ZDPlacementCollider>(&Owner(), Inactive::Skip, [&](ZDPlacementCollider& platform) {
        const bool isMeant = std::ranges::any_of(held, [&](const Ref<IInput>& each) {
            auto* doll = dynamic_cast<ZDDraggableObject*>(each.Get());
            return doll && doll->isMoving && doll->currentSensitive == socket && IsAtFeetOf(platform, *doll);
        });
        if (isMeant || platform.NumOfChilds() == 0) LightPlatform(platform, isMeant);
    });
}

void ZDCVillageJumpingGame::HandleReceivedObject(Object*, ZDDraggableObject* doll) {
    Ref<ZDPlacementCollider> landing;
    Kit::EachBelow<ZDPlacementCollider>(&Owner(), Inactive::Skip, [&](ZDPlacementCollider& platform) {
        if (!IsAtFeetOf(platform, *doll) || platform.NumOfChilds() > 0) return;
        LightPlatform(platform, true);
        landing = &platform;
    });
    if (landing) doll->SetWorldPosition(landing->WorldPosition() + Vec2{0, 0.1f - FeetOffsetOf(*doll)});
    socket->Discard(doll);
}

void ZDCVillageJumpingGame::Describe(TypeBuilder<ZDCVillageJumpingGame>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageJumpingGame");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCVillageJumpingGame>;
