#include <array>
#include "engine/scene/Transform.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/utilities/ZDUtilities.h"

// Unlike a doll, a pet has nothing that watches its place: it goes to the shelf only when it is told to, and leaves
// it in a finger. Nothing takes it back to a room before a save, so whoever parks one has to, as PetFlap does.

const std::string& ZDEPetController::GetGroupString(PetBodyType type) {
    static const std::array<std::string, 7> groups{"Dog", "Cat", "Hamster", "Bird", "Lizard", "Sloth", "Bunny"};
    return groups.at(static_cast<size_t>(type));
}

void ZDEPetController::HideCharacter() {
    forcedHidden = true;
    SetActive(false);
}

void ZDEPetController::ShowCharacter() {
    SetActive(true);
    forcedHidden = false;
}

// ---- parking

bool ZDEPetController::IsInMenu() {
    auto menu = BottomMenu::Instance();
    return menu && menu->ContainsObject(GetGroupString(bodyType), Owner());
}

void ZDEPetController::PullOutFromMenu() { VisibilityStatusChanged(true); }

void ZDEPetController::VisibilityStatusChanged(bool status) {
    auto menu = BottomMenu::Instance();
    if (status || !menu || forcedHidden || IsInMenu()) return;
    SaveState();
    DraggableObject()->Physics()->SetKinematic(true);
    Become(CharState::Standing);
    ZDUtilities::FreeTransform(*this);
    draggableObject->UpdateSorting(BottomMenu::OrderOnShelf, SpriteLayer::S_DRAGGABLE);
    menu->AddObjectToMenu(GetGroupString(bodyType), Owner(), BottomMenu::Slot::First, BottomMenu::Arrival::Snap);
}

void ZDEPetController::SaveState() {
    savedParent = Place().Parent();
    savedPos = Place().Position();
    savedRotation = Place().WorldRotation();
    savedState = _charState;
    lastOrder = DraggableObject()->SortingOrder();
}

void ZDEPetController::RestoreState(bool fullRestore) {
    if (!fullRestore) return;
    if (auto menu = BottomMenu::Instance()) menu->RemoveIfInMenu(GetGroupString(bodyType), Owner());
    Place().SetParent(savedParent);
    Place().SetPosition(savedPos);
    Place().SetWorldRotation(savedRotation);
    DraggableObject()->UpdateSorting(lastOrder, SpriteLayer::S_INTERACTIVE);
    Become(savedState);
}

// ---- by hand

void ZDEPetController::TakeOffShelf() {
    auto menu = BottomMenu::Instance();
    if (!menu) return;
    const std::string& group = GetGroupString(bodyType);
    if (menu->GetActiveGroup() != BottomMenu::DeleteGroup && menu->GetActiveGroup() != group) menu->HideMenu(false);
    if (!menu->RemoveIfInMenu(group, Owner())) return;
    DraggableObject()->Sprites()->SetScale({1, 1});
}

bool ZDEPetController::FeetsBelowGround() { return DraggableObject()->Physics()->Foot() < 0; }

bool ZDEPetController::IsReadyToGoInMenu() { return gap.IsOpen(); }

void ZDEPetController::CheckMenu() {
    auto menu = BottomMenu::Instance();
    if (menu && menu->isVisible && menu->GetActiveGroup() == GetGroupString(bodyType))
        gap.Follow(*DraggableObject(), FeetsBelowGround());
}
