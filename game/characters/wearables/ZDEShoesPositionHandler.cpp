#include "game/characters/wearables/ZDEShoesPositionHandler.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/poses/ZDECharacterDataHolder.h"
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
    if (!character) return;
    character->OnStateChanged.AddOnce(this, &ZDEShoesPositionHandler::OnStateChanged);
    SaveOriginalPositions();
}

void ZDEShoesPositionHandler::SaveOriginalPositions() {
    if (!character || !shoes) return;
    Ref<ZDECharacterDataHolder> poses = ZDECharacterDataHolder::Instance();
    auto remember = [&](std::string_view name, const Transform& foot, Vec2& position, Vec3& angles) {
        auto pose = poses ? poses->GetDataOnly(character, name) : std::nullopt;
        Vec3 scale = Place().Scale();
        position = pose ? Vec2{(*pose)[0].x * scale.x, (*pose)[0].y * scale.y} : Vec2(foot.Position());
        angles = pose ? (*pose)[1] : foot.Angles();
    };
    remember("leftShoe", shoes->shoesStates.LeftRenderer->Place(), positionLeft, rotationLeft);
    remember("rightShoe", shoes->shoesStates.RightRenderer->Place(), positionRight, rotationRight);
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
    StopRoutines();
    StartRoutine(IE_ResetProperties());
}

Routine ZDEShoesPositionHandler::IE_ResetProperties() {
    co_await EndOfFrame();
    Transform &left = shoes->shoesStates.LeftRenderer->Place(), &right = shoes->shoesStates.RightRenderer->Place();
    left.SetPosition({positionLeft, 0});
    left.SetAngles(rotationLeft);
    right.SetPosition({positionRight, 0});
    right.SetAngles(rotationRight);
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
