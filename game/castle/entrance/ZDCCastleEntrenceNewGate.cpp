#include "game/castle/entrance/ZDCCastleEntrenceNewGate.h"
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/castle/entrance/ZDCCastleEntrenceFrontGate.h"
#include "game/castle/entrance/ZDCEntranceMetalGate.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/menus/currency/Joys.h"

void ZDCCastleEntrenceNewGate::Start() {
    ZDCCastleEntrenceFrontGate::checkIfGatesOmen.Add(this, &ZDCCastleEntrenceNewGate::Gate1and2oppened);
    ZDCEntranceMetalGate::checkIfGatesOmen.Add(this, &ZDCCastleEntrenceNewGate::Gate1and2oppened);
}

void ZDCCastleEntrenceNewGate::Gate1and2oppened() {
    if (!woodGateOpen || !metalGateOpen || !goToEntrence) return;
    const bool wood = woodGateOpen->woodGateOpen, metal = metalGateOpen->metalGateOpen;
    if (!wood && !metal) isRewarded = false;
    if (!wood || !metal) return goToEntrence->SetActive(false);
    if (!std::exchange(isRewarded, true) && !ZDSharing::Instance().IsLoading)
        Joys::Celebrate(goToEntrence->Place().WorldPosition());
    goToEntrence->Place().SetScale({0.01f, 0.01f, 1});
    goToEntrence->SetActive(true);
    Tweens::Start(goToEntrence, {.kind = TweenKind::ScaleTo, .to = Vec3{1, 1, 1}, .time = 0.5f, .ease = Ease::OutBack});
}

void ZDCCastleEntrenceNewGate::Describe(TypeBuilder<ZDCCastleEntrenceNewGate>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleEntrenceNewGate");
    type.Base<Component>();
    type.Field("woodGateOpen", &ZDCCastleEntrenceNewGate::woodGateOpen);
    type.Field("metalGateOpen", &ZDCCastleEntrenceNewGate::metalGateOpen);
    type.Field("goToEntrence", &ZDCCastleEntrenceNewGate::goToEntrence);
    type.Field("isRewarded", &ZDCCastleEntrenceNewGate::isRewarded);
}
template struct Registered<ZDCCastleEntrenceNewGate>;
