#pragma once
#include "game/menus/locks/BaseUnlockButton.h"

/// Keeps its thing far above the room until somebody opens the tag; then the thing drops into the middle of the view.
/// It counts as unlocked only once it is down: until then it tries again in every room that is entered.
class UnlockButtonHiddenObject : public BaseUnlockButton {
public:
    Vec3 spawnPositionOffset{};

protected:
    void Start() override;
    void Clicked(Object*, Vec2) override {}
    void MoveButtonAndLock(bool moveToMenu) override;
    void MoveButtonBackAndUnlock() override;
    void Unlock(bool newState) override;

    virtual Vec3 PlaceToAppear(const EdgeCollider& floor) const;
    bool IsParked() const;

private:
    void RoomEntered(RoomInformations* room);

    static void Describe(TypeBuilder<UnlockButtonHiddenObject>& type);
    friend TypeAccess;
};
