#include "game/characters/wearables/ZDEShoesPositionHandler.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/ZDEShoes.h"

namespace {
void NudgeFoot(Transform& foot, Vec2 offset, float angle) {
    foot.SetPosition(foot.Position() + Vec3{offset, 0});
    foot.SetAngles(foot.Angles() + Vec3{0, 0, angle});
}
}

void ZDEShoesPositionHandler::Start() {
    shoes = Owner().Get<ZDEShoes>();
    if (!shoes) return;
    SetupCharacter();
    shoes->OnEquip.Add(this, &ZDEShoesPositionHandler::OnEquip);
    shoes->OnUnequip.Add(this, &ZDEShoesPositionHandler::OnUnequip);
}

void ZDEShoesPositionHandler::SetupCharacter() {
    character = Owner().Above<ZDECharacterController>();
    if (character) character->OnStateChanged.AddOnce(this, &ZDEShoesPositionHandler::OnStateChanged);
}

void ZDEShoesPositionHandler::OnEquip(Object*) {
    SetupCharacter();
    SetProperties();
}

void ZDEShoesPositionHandler::OnStateChanged(CharState) { SetProperties(); }

void ZDEShoesPositionHandler::SetProperties() {
    if (!character || !Owner().IsActiveInHierarchy()) return;  // in bed the shoes are hidden
    StopRoutines();
    StartRoutine(IE_SetProperties());
}

// A frame later, when the pose data has placed the feet whoever heard of the change first.
Routine ZDEShoesPositionHandler::IE_SetProperties() {
    co_await NextFrame();
    if (!character || character->charState() == CharState::Sleeping) co_return;
    for (const ShoeModule& module : shoeModules) {
        if (!module.IsFor(*character)) continue;
        NudgeFoot(shoes->shoesStates.RightRenderer->Place(), module.rightOffset, module.rightRotation);
        NudgeFoot(shoes->shoesStates.LeftRenderer->Place(), module.leftOffset, module.leftRotation);
    }
}

void ZDEShoesPositionHandler::OnUnequip(Object*) {
    if (!character) return;
    character->OnStateChanged.Remove(this, &ZDEShoesPositionHandler::OnStateChanged);
    character = nullptr;
    StopRoutines();  // the shoes stand side by side by now
}

bool ZDEShoesPositionHandler::ShoeModule::IsFor(const ZDECharacterController& wearer) const {
    return bodyType == wearer.bodyType && state == wearer.charState() &&
           (bodyType != CharacterBodyType::Adult || gender == wearer.gender);
}

void ZDEShoesPositionHandler::ShoeModule::Describe(TypeBuilder<ShoeModule>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEShoesPositionHandler+ShoeModule");
    type.Field("bodyType", &ShoeModule::bodyType);
    type.Field("gender", &ShoeModule::gender);
    type.Field("state", &ShoeModule::state);
    type.Field("rightOffset", &ShoeModule::rightOffset);
    type.Field("leftOffset", &ShoeModule::leftOffset);
    type.Field("rightRotation", &ShoeModule::rightRotation);
    type.Field("leftRotation", &ShoeModule::leftRotation);
}
template struct Registered<ZDEShoesPositionHandler::ShoeModule>;

void ZDEShoesPositionHandler::Describe(TypeBuilder<ZDEShoesPositionHandler>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEShoesPositionHandler");
    type.Base<Component>();
    type.Field("shoeModules", &ZDEShoesPositionHandler::shoeModules);
}
template struct Registered<ZDEShoesPositionHandler>;
