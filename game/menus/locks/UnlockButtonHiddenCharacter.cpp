#include "game/menus/locks/UnlockButtonHiddenCharacter.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/menus/locks/Reveal.h"

void UnlockButtonHiddenCharacter::Unlock(bool newState) {
    if (!isUnlocked && newState) {
        auto holder = Owner().Above<ZDDraggableObject>();
        if (!holder) return;
        if (auto menu = BottomMenu::Instance()) menu->RemoveIfInMenu(BottomMenu::HiddenGroup, holder->Owner());
        Ref<ZDECharacterController> doll = Character();
        if (doll) doll->SetVisibilityParent();  // a save has left its view tracker in some other room
        if (Ref<EdgeCollider> floor = Reveal::FloorOfCurrentRoom()) {
            if (!shoudntSpawn) holder->Place().SetWorldPosition(Reveal::MiddleOfView(*floor, spawnPositionOffset));
            Reveal::DropOn(*floor, *holder);
        } else if (doll) {
            doll->ForceAddToMenu();  // with nothing to stand on, it waits in its own group
        }
    }
    shouldMoveToMenu = true;
    BaseUnlockButton::Unlock(newState);
}

void UnlockButtonHiddenCharacter::Describe(TypeBuilder<UnlockButtonHiddenCharacter>& type) {
    type.Name("Game", "UnlockButtonHiddenCharacter");
    type.Base<BaseUnlockButton, BottomMenu::IMenuFilterVisibility>();
    type.Field("spawnPositionOffset", &UnlockButtonHiddenCharacter::spawnPositionOffset);
    type.Field("shoudntSpawn", &UnlockButtonHiddenCharacter::shoudntSpawn);
}
template struct Registered<UnlockButtonHiddenCharacter>;
