#include "game/fairy/search/ZDCFairyOwlMiniGame.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteMask.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/spawners/ZDPoolManager.h"
#include "game/core/visibility/ZDUserInterface.h"
#include "game/core/world/RoomInformations.h"
#include "game/core/world/ZDRoom.h"
#include "game/fairy/search/ScreenPlace.h"
#include "game/fairy/search/ZDCFairyMiniGameMenu.h"
#include "game/fairy/search/ZDCFairyMiniGamePets.h"
#include "game/kit/Blend.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/currency/Joys.h"

static const ContentName<ZDCFairyOwlMiniGame> OwlRoom("ParentsRoom", GameName::Room),
    AquariumRoom("Aquarium", GameName::Room);
static constexpr float LightRadius = 2.3f;  // how far from its middle a pet is plainly seen

bool ZDCFairyOwlMiniGame::PopUpIsActive() const { return popUp && popUp->IsActive(); }
bool ZDCFairyOwlMiniGame::IsItsRoom(const RoomInformations* room) { return room && room->RoomName == OwlRoom; }

void ZDCFairyOwlMiniGame::Start() {
    dcho->OnPointerHold.Add(this, &ZDCFairyOwlMiniGame::OnPointerHold);
    dcho->OnPointerDown.Add(this, &ZDCFairyOwlMiniGame::Dcho_OnPointerDown);
    exitButton->OnPointerDown.Add(this, &ZDCFairyOwlMiniGame::ExitButton_OnPointerDown);
    for (const Ref<ZDCFairyMiniGamePets>& pet : pets) pet->OnFound.Add(this, &ZDCFairyOwlMiniGame::Pet_OnFound);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCFairyOwlMiniGame::ZDCameraManager_Instance_onRoomChanged);
    defaultPosition = hole->WorldPosition();
    SetActive(false);
}

// ---- beginning and end

void ZDCFairyOwlMiniGame::PlayGame() {
    SetActive(true);
    ac.Loop(*this, gameMusicLoop);
    SetSpriteWithHole();
    HideLooseThings(Inactive::Include);
    StartRoutine(HideNewcomers());
    for (const Ref<ZDCFairyMiniGamePets>& pet : pets) {
        pet->hasBeenSpawned = false;
        pet->ResetMiniGame();
    }
    availablePets = pets;
    exitButton->SetActive(true);
    hole->SetWorldPosition(ScreenPlace::InWorld(ScreenPlace::Centre));
    StartRoutine(SpawnRandomPetv2());
    StartRoutine(KeepOnScreen(&exitButton->Place(), ScreenPlace::Exit));
}

// A doll that sits or lies somewhere stays, and so does whatever a doll holds, wears or has on its skin.
void ZDCFairyOwlMiniGame::HideLooseThings(Inactive inactive) {
    Ref<ZDRoom> room = Owner().Above<ZDRoom>();
    if (!room) return;
    Kit::EachBelow<ZDDraggableObject>(room->SaveHierarchy, inactive, [this](ZDDraggableObject& thing) {
        Ref<ZDECharacterController> doll = thing.Owner().Above<ZDECharacterController>();
        if (doll && (&doll->Owner() != &thing.Owner() || thing.Owner().Place().Parent()->Owner().Get<ZDSocket>()))
            return;
        if (!Kit::Contains(allDraggables, Ref(&thing.Owner()))) allDraggables.push_back(&thing.Owner());
        thing.SetActive(false);
        // Or a spawner in another room would take it for something out of play, and hand it out there.
        if (auto identifier = thing.Owner().Get<ZDIdentifier>()) ZDPoolManager::Instance()->RemoveItem(identifier);
    });
}

// Out of a bin, or from a rack that fills again.
Routine ZDCFairyOwlMiniGame::HideNewcomers() {
    for (;; co_await NextFrame()) HideLooseThings(Inactive::Skip);
}

void ZDCFairyOwlMiniGame::ShowLooseThings() {
    for (const Ref<SceneObject>& thing : std::exchange(allDraggables, {})) {
        if (!thing) continue;
        thing->SetActive(true);
        if (auto identifier = thing->Get<ZDIdentifier>()) ZDPoolManager::Instance()->AddItem(identifier);
    }
}

void ZDCFairyOwlMiniGame::ResetMiniGame() {
    Ref<ZDCFairyMiniGameMenu> menu = animalMenu->Get<ZDCFairyMiniGameMenu>();
    const bool isWon = menu->FinishedGame();
    ShowLooseThings();
    ShowOtherUI();
    ac.Stop();
    Kit::Hide(eyesInTheDark);
    hole->SetWorldPosition(defaultPosition);
    for (const Ref<ZDCFairyMiniGamePets>& pet : pets) pet->ResetMiniGame();
    menu->ResetMiniGame();
    exitButton->SetActive(false);
    Kit::Hide(popUp);
    Kit::Hide(wonFloatingGem);
    SetActive(false);  // ends every routine of the search
    if (isWon) GivePrizes();
}

void ZDCFairyOwlMiniGame::ExitButton_OnPointerDown(Object*, Vec2) {
    if (!IsBeingPlayed()) return;
    ResetMiniGame();
    Kit::PlaySound(exitButtonSound);
}

void ZDCFairyOwlMiniGame::ZDCameraManager_Instance_onRoomChanged(RoomInformations* info) {
    if (IsBeingPlayed() && !IsItsRoom(info)) ResetMiniGame();
}

void ZDCFairyOwlMiniGame::HideOtherUI() { ZDUserInterface::HideAll(disabledInterfaces); }

void ZDCFairyOwlMiniGame::ShowOtherUI() {
    RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    if (room && room->RoomName == AquariumRoom) return;  // a room that hides the interface itself
    ZDUserInterface::ShowAgain(disabledInterfaces);
}

Routine ZDCFairyOwlMiniGame::KeepOnScreen(Ref<Transform> part, Vec2 place) {
    for (;;) {
        part->SetWorldPosition(ScreenPlace::InWorld(place));
        co_await NextFrame();
    }
}

// ---- the search

Routine ZDCFairyOwlMiniGame::SpawnRandomPetv2() {
    for (;;) {
        if (Ref<ZDCFairyMiniGamePets> pet = Kit::AnyOf(availablePets)) {
            std::erase(availablePets, pet);
            pet->SpawnPet();
            LetLitPetBeTapped();
        }
        if (animalMenu->Get<ZDCFairyMiniGameMenu>()->FinishedGame()) co_return;
        co_await Seconds(2);
    }
}

void ZDCFairyOwlMiniGame::OnPointerHold(Object*, Vec2 position) {
    hole->SetWorldPosition({std::min(std::max(position.x, minMaxX.x), minMaxX.y),
                            std::min(std::max(position.y, minMaxY.x), minMaxY.y), 0});
    LetLitPetBeTapped();
}

void ZDCFairyOwlMiniGame::LetLitPetBeTapped() {
    if (srWithHole->sprite == withNoHole) return;
    if (Ref<ZDCFairyMiniGamePets> pet = ClosestPet()) pet->SetTouchable(true);
}

Ref<ZDCFairyMiniGamePets> ZDCFairyOwlMiniGame::ClosestPet() {
    Ref<ZDCFairyMiniGamePets> closest;
    float least = 99999;
    for (const Ref<ZDCFairyMiniGamePets>& pet : pets) {
        float distance = (pet->WorldPosition() - Vec2(hole->WorldPosition())).Length();
        if (distance >= least || pet->hasBeenFound || !pet->hasBeenSpawned) continue;
        pet->SetTouchable(false);
        least = distance;
        closest = pet;
    }
    return least < LightRadius ? closest : nullptr;
}

// A pet that the light has jumped away from may still take taps. Found in the dark, it would be left without a menu.
void ZDCFairyOwlMiniGame::Pet_OnFound(Object*) {
    ShowLight(false);
    for (const Ref<ZDCFairyMiniGamePets>& pet : pets) pet->SetTouchable(false);
}

void ZDCFairyOwlMiniGame::SetSpriteWithHole() { ShowLight(true); }

// In the light there are no eyes. Once it is off, they are whole again.
void ZDCFairyOwlMiniGame::ShowLight(bool isOn) {
    srWithHole->sprite = isOn ? withHole : withNoHole;
    Kit::Enable(hole->Owner().Below<SpriteMask>(), isOn);
}

// ---- the reward

void ZDCFairyOwlMiniGame::ShowPopUp() {
    Kit::Show(popUp);
    SetPopUpAlwaysMiddle();
    ShowLight(false);
}

void ZDCFairyOwlMiniGame::SetPopUpAlwaysMiddle() { StartRoutine(KeepOnScreen(&popUp->Place(), ScreenPlace::Centre)); }

void ZDCFairyOwlMiniGame::Dcho_OnPointerDown(Object*, Vec2) {
    if (!PopUpIsActive()) return;
    Kit::Hide(popUp);
    StartRoutine(MoveGemToPlace());
    Kit::PlaySound(finishedGame);
}

Routine ZDCFairyOwlMiniGame::MoveGemToPlace() {
    Ref<ZDClickSpawner> prizes = rClickSpawner.GetTarget<ZDClickSpawner>();
    if (!prizes) {
        Log::Info("clickable was not ..", this);
        co_return;
    }
    Vec3 begin = popUp->Place().WorldPosition(), end = prizes->spawnTarget->WorldPosition();
    Kit::Show(wonFloatingGem);
    for (float t : Kit::Blend(0.75f)) {
        wonFloatingGem->Place().SetWorldPosition(Kit::Mix(begin, end, t));
        co_await NextFrame();
    }
    ResetMiniGame();
}

// Whatever ends the search: the medal may still wait for a tap, or the gem be on its way.
void ZDCFairyOwlMiniGame::GivePrizes() {
    Ref<ZDClickSpawner> prizes = rClickSpawner.GetTarget<ZDClickSpawner>();
    if (!prizes || !prizes->canSpawn) return;
    Kit::PlayEffect(greenGemSmoke);
    Joys::Celebrate(prizes->spawnTarget->WorldPosition());
    for (int prize = 0; prize < 2; ++prize) prizes->GenerateNewItem();
}

void ZDCFairyOwlMiniGame::Describe(TypeBuilder<ZDCFairyOwlMiniGame>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCFairyOwlMiniGame");
    type.Base<ZDBehaviour>();
    type.Field("finishedGame", &ZDCFairyOwlMiniGame::finishedGame);
    type.Field("exitButtonSound", &ZDCFairyOwlMiniGame::exitButtonSound);
    type.Field("gameMusicLoop", &ZDCFairyOwlMiniGame::gameMusicLoop);
    type.Field("pets", &ZDCFairyOwlMiniGame::pets);
    type.Field("availablePets", &ZDCFairyOwlMiniGame::availablePets);
    type.Field("spawnedPets", &ZDCFairyOwlMiniGame::spawnedPets);
    type.Field("withHole", &ZDCFairyOwlMiniGame::withHole);
    type.Field("withNoHole", &ZDCFairyOwlMiniGame::withNoHole);
    type.Field("srWithHole", &ZDCFairyOwlMiniGame::srWithHole);
    type.Field("minMaxX", &ZDCFairyOwlMiniGame::minMaxX);
    type.Field("minMaxY", &ZDCFairyOwlMiniGame::minMaxY);
    type.Field("hole", &ZDCFairyOwlMiniGame::hole);
    type.Field("dcho", &ZDCFairyOwlMiniGame::dcho);
    type.Field("exitButton", &ZDCFairyOwlMiniGame::exitButton);
    type.WorkedOut("isBeingPlayed", &ZDCFairyOwlMiniGame::IsBeingPlayed);
    type.Field("animalMenu", &ZDCFairyOwlMiniGame::animalMenu);
    type.Field("popUp", &ZDCFairyOwlMiniGame::popUp);
    type.WorkedOut("popUpIsActive", &ZDCFairyOwlMiniGame::PopUpIsActive);
    type.Field("wonFloatingGem", &ZDCFairyOwlMiniGame::wonFloatingGem);
    type.Field("greenGemSmoke", &ZDCFairyOwlMiniGame::greenGemSmoke);
    type.Field("rClickSpawner", &ZDCFairyOwlMiniGame::rClickSpawner);
    type.Field("eyesInTheDark", &ZDCFairyOwlMiniGame::eyesInTheDark);
    type.Method("PlayGame", &ZDCFairyOwlMiniGame::PlayGame);
    type.Method("ResetMiniGame", &ZDCFairyOwlMiniGame::ResetMiniGame);
    type.Method("SetSpriteWithHole", &ZDCFairyOwlMiniGame::SetSpriteWithHole);
    type.Method("SetPopUpAlwaysMiddle", &ZDCFairyOwlMiniGame::SetPopUpAlwaysMiddle);
    type.Method("HideOtherUI", &ZDCFairyOwlMiniGame::HideOtherUI);
    type.Method("ShowOtherUI", &ZDCFairyOwlMiniGame::ShowOtherUI);
}
template struct Registered<ZDCFairyOwlMiniGame>;
