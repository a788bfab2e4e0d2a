#include "game/fairy/store/ZDCFairyMoveAnimalToStore.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDRoom.h"
#include "game/kit/Lists.h"

namespace {
bool StandsAt(const SceneObject& animal, Vec3 place) {
    Vec3 away = animal.Place().WorldPosition() - place;
    return Vec2{away.x, away.y}.Length() <= 0.001f;
}

void MoveTo(SceneObject& animal, Vec3 place) {
    animal.Place().SetWorldPosition(place);
    if (Ref<ZDDraggableObject> visitor = animal.Get<ZDDraggableObject>()) RollingAside::MakeRoomFor(*visitor);
}
}

void ZDCFairyMoveAnimalToStore::Start() {
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCFairyMoveAnimalToStore::HandleRoomChanged);
    // Saves do not know where it came from.
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCFairyMoveAnimalToStore::TakeHome);
    ZDSharing::Instance().onAfterSave.Add(this, &ZDCFairyMoveAnimalToStore::BringHere);
    CallRepeatedly(&ZDCFairyMoveAnimalToStore::Foreac, 0.01f, 1);
}

void ZDCFairyMoveAnimalToStore::Foreac() {
    for (Animals& entry : animalList) CheckAnimalPosition(entry);
}

void ZDCFairyMoveAnimalToStore::CheckAnimalPosition(Animals& temp) {
    Ref<SceneObject> animal = temp.rAnimal.Target();
    if (!animal || StandsAt(*animal, temp.defPosition)) return;
    temp.hasBeenMoved = true;
    if (!Kit::Contains(movedAnimals, animal)) movedAnimals.push_back(animal);
}

// It walks over from the floor of another room. In a hand, a basket, a bed or on a shelf it is where the child wants
// it. What has only rolled aside here still belongs to its own room.
bool ZDCFairyMoveAnimalToStore::IsFreeToMove(const SceneObject* animal) const {
    if (!animal || !animal->IsActiveInHierarchy() || animal->Above<ZDRoom>() == Owner().Above<ZDRoom>()) return false;
    Ref<ZDDraggableObject> draggable = animal->Get<ZDDraggableObject>();
    if (!draggable) return true;
    Ref<ZDPlacementCollider> ground = RollingAside::SurfaceBelow(*draggable);
    return draggable->IsLoose() && !draggable->IsFalling() && ground &&
           ground->Owner().Layer() == PhysicsLayer::L_FLOOR;
}

void ZDCFairyMoveAnimalToStore::HandleRoomChanged(RoomInformations* room) {
    if (Owner().Above<ZDRoom>()->IsInThisRoom(room)) RoomEntranceButton_OnPointerDown(nullptr, {});
    else SendVisitorBack();
}

void ZDCFairyMoveAnimalToStore::RoomEntranceButton_OnPointerDown(Object*, Vec2) {
    if (animTemp) return;
    std::vector<int> free;
    for (int i = 0; i < Kit::Count(movedAnimals); ++i)
        if (IsFreeToMove(Kit::At(movedAnimals, i))) free.push_back(i);
    if (free.empty()) return;
    animalIndex = Kit::AnyOf(free);
    animTemp = Kit::At(movedAnimals, animalIndex);
    tempPos = animTemp->Place().WorldPosition();
    BringHere();
}

void ZDCFairyMoveAnimalToStore::RoomExitButton_OnPointerDown(Object*, Vec2) { SendVisitorBack(); }

void ZDCFairyMoveAnimalToStore::SendVisitorBack() {
    TakeHome();
    animTemp = nullptr;
}

void ZDCFairyMoveAnimalToStore::TakeHome() {
    if (IsFreeToMove(animTemp)) MoveTo(*animTemp, tempPos);
}

void ZDCFairyMoveAnimalToStore::BringHere() {
    if (IsFreeToMove(animTemp)) MoveTo(*animTemp, WorldPosition3());
}

void ZDCFairyMoveAnimalToStore::Describe(TypeBuilder<ZDCFairyMoveAnimalToStore>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyMoveAnimalToStore");
    type.Base<ZDInteractive>();
    type.Field("rRoomEntranceButton", &ZDCFairyMoveAnimalToStore::rRoomEntranceButton);
    type.Field("rRoomExitButton", &ZDCFairyMoveAnimalToStore::rRoomExitButton);
    type.Field("animalList", &ZDCFairyMoveAnimalToStore::animalList);
    type.Field("movedAnimals", &ZDCFairyMoveAnimalToStore::movedAnimals);
    type.Field("animTemp", &ZDCFairyMoveAnimalToStore::animTemp);
    type.Field("tempPos", &ZDCFairyMoveAnimalToStore::tempPos);
    type.Field("animalIndex", &ZDCFairyMoveAnimalToStore::animalIndex);
    type.Method("Foreac", &ZDCFairyMoveAnimalToStore::Foreac);
    type.Method("RoomEntranceButton_OnPointerDown", &ZDCFairyMoveAnimalToStore::RoomEntranceButton_OnPointerDown);
    type.Method("RoomExitButton_OnPointerDown", &ZDCFairyMoveAnimalToStore::RoomExitButton_OnPointerDown);
}
template struct Registered<ZDCFairyMoveAnimalToStore>;

void ZDCFairyMoveAnimalToStore::Animals::Describe(TypeBuilder<Animals>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyMoveAnimalToStore+Animals");
    type.Field("rAnimal", &Animals::rAnimal);
    type.Field("defPosition", &Animals::defPosition);
    type.Field("hasBeenMoved", &Animals::hasBeenMoved);
}
template struct Registered<ZDCFairyMoveAnimalToStore::Animals>;
