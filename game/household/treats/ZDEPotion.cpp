#include "game/household/treats/ZDEPotion.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/household/food/Eating.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEPotion::Start() {
    FindTransformedObject();
    if (!Fill(potion) || !Fill(bottle)) return;
    potion->OnConsumed.Add(this, &ZDEPotion::HandleConsumed);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEPotion::HandleBeforeSave);
}

void ZDEPotion::FindTransformedObject() {
    if (!objectToSpawn && NumOfChilds() > 1) objectToSpawn = Place().Children()[1]->Owner().Get<ZDDraggableObject>();
}

void ZDEPotion::HandleConsumed(Object* sender) {
    Ref<ZDECharacterController> drinker = Eating::EaterOf(*this);
    if (!drinker) return;
    Ref<ZDSocket> back = drinker->socketData.accesory;
    if (Ref<ZDDraggableObject> worn = back ? back->FirstChild() : nullptr;
        !worn || worn->Owner().name.find("parachute") == std::string::npos)
        TransformCharacter(sender);
}

void ZDEPotion::BurstAt(Vec2 place) {
    Ref<ParticleSystem> boomParticle = particle ? particle->particleSys : nullptr;
    if (boomParticle) boomParticle->Place().SetWorldPosition({place, 0});
    Kit::RestartEffect(particle);
}

// ---- the change

void ZDEPotion::TransformCharacter(Object* sender) {
    FindTransformedObject();
    Ref<ZDECharacterController> doll = Eating::EaterOf(*this);
    if (!doll || !objectToSpawn || hiddenCharacter) return;
    Ref<ZDEFoodItem> food = As<ZDEFoodItem>(sender);
    ZDDraggableObject& drinker = *doll->DraggableObject();
    const bool stands = !drinker.HaveASocketParent();
    const float foot = drinker.Physics()->Foot();
    if (food) {
        ZDCameraManager::Instance()->DropDraggable(doll->DraggableObject());
        doll->HideCharacter();
        hiddenCharacter = doll;
        StartRoutine(ReEnableCharacterWithTimer());
    }

    ZDUtilities::FreeTransform(*objectToSpawn);
    objectToSpawn->Place().SetScale({1, 1, 1});
    if (food) objectToSpawn->SetWorldPosition(food->WorldPosition());
    objectToSpawn->SetActive(true);
    if (food && stands) objectToSpawn->Physics()->SetFoot(foot);  // before the tub, not in it
    objectToSpawn->BeginDrop();
    HideShowPotion(false);
    BurstAt(doll->WorldPosition());
}

void ZDEPotion::HideShowPotion(bool status) {
    bottle->Sprites()->SetActive(status);
    bottle->Physics()->DraggableCollider()->SetEnabled(status);
    bottle->Physics()->SupportCollider()->SetEnabled(status);
    if (!status) StopFall();
}

// Out of the finger too, which could put it into a bin or a hand.
void ZDEPotion::StopFall() {
    bottle->LetGo();
    if (Ref<ZDSocket> socket = Kit::SocketOf(*this)) socket->Remove(bottle);
    bottle->lockPosition = true;
    bottle->StayPut();
    ZDUtilities::FreeTransform(*this);
}

// ---- the way back

/// By a finger, or by a friend who waits on the shelf: there nobody would find her.
static bool IsCarriedAway(const ZDDraggableObject& frog) {
    Ref<ZDECharacterController> holder = frog.Owner().Above<ZDECharacterController>();
    return ZDDraggableObject::IsInFinger(frog) || (holder && holder->IsInMenu());
}

Routine ZDEPotion::ReEnableCharacterWithTimer() {
    co_await Seconds(120);
    while (objectToSpawn && IsCarriedAway(*objectToSpawn)) co_await NextFrame();
    ReEnableCharacter();
}

void ZDEPotion::HandleBeforeSave() {
    StopRoutines();
    ReEnableCharacter();
}

void ZDEPotion::FixReEnableCharacter() {
    if (hiddenCharacter && !Kit::SocketOf(*hiddenCharacter)) HandleBeforeSave();
}

void ZDEPotion::ReEnableCharacter() {
    if (!hiddenCharacter) return;
    Ref<ZDDraggableObject> doll = hiddenCharacter->DraggableObject();
    Vec2 place = doll->WorldPosition();
    if (objectToSpawn) {
        place = objectToSpawn->WorldPosition();
        doll->SetWorldPosition(objectToSpawn->Physics()->getLowestPoint());
        doll->SetWorldPositionY(doll->WorldPositionY() + doll->Physics()->getLowestPoint().y);
        TakeTransformedObjectBack();
    }
    hiddenCharacter->ShowCharacter();
    doll->BeginDrop();

    hiddenCharacter = nullptr;
    bottle->lockPosition = false;
    HideShowPotion(true);
    bottle->DestroyMe();
    BurstAt(place);  // last: the burst hangs on the bottle, which has just gone back to its start
}

void ZDEPotion::TakeTransformedObjectBack() {
    objectToSpawn->LetGo();
    if (Ref<ZDSocket> socket = Kit::SocketOf(*objectToSpawn)) socket->Remove(objectToSpawn);
    objectToSpawn->Physics()->PutInPlay();
    objectToSpawn->StopFalling();
    Kit::SendToMachine(&objectToSpawn->Owner(), "event1");
    objectToSpawn->SetActive(false);
    objectToSpawn->Place().SetParent(&Place());
    objectToSpawn->Place().SetIndex(1);  // where it is looked for after a load
    objectToSpawn->Place().SetPosition({});
}

void ZDEPotion::Describe(TypeBuilder<ZDEPotion>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPotion");
    type.Base<ZDBehaviour>();
    type.Field("particle", &ZDEPotion::particle);
    type.Field("isOnAir", &ZDEPotion::isOnAir);
    type.Method("ReEnableCharacter", &ZDEPotion::ReEnableCharacter);
    type.Method("FixReEnableCharacter", &ZDEPotion::FixReEnableCharacter);
    type.Method("HideShowPotion", &ZDEPotion::HideShowPotion);
    type.Method("StopFall", &ZDEPotion::StopFall);
}
template struct Registered<ZDEPotion>;
