#pragma once
#include "game/core/shelf/BottomMenu.h"
#include "game/menus/locks/BaseUnlockButton.h"

/// Keeps its doll in the shelf's hidden group until somebody opens the tag; then the doll drops into the room.
class UnlockButtonHiddenCharacter : public BaseUnlockButton, public BottomMenu::IMenuFilterVisibility {
public:
    Vec3 spawnPositionOffset{};  // from the floor in the middle of the view
    bool shoudntSpawn = false;   // it drops where it is

    bool IsUnlocked() const { return ShouldBeUnlocked(); }
    bool CanShow() override { return ShouldBeUnlocked(); }
    bool CheckInitialGame() override { return BaseUnlockButton::CheckInitialGame(); }

protected:
    void Clicked(Object*, Vec2) override {}
    void Unlock(bool newState) override;

private:
    static void Describe(TypeBuilder<UnlockButtonHiddenCharacter>& type);
    friend TypeAccess;
};
