#pragma once
#include "game/menus/buttons/ClearOfOpenShelf.h"

/// Places the group buttons, each as large as its list wants it: in a row at the top of the screen, and at both sides of
/// an open shelf, where they cover neither the room nor the dolls.
class GroupsBesideShelf : public ClearOfOpenShelf {
protected:
    void Update() override;
    void MoveAway(float share) override { beside = share; }

private:
    float beside = 0;  // 0 to 1, on their way there

    static void Describe(TypeBuilder<GroupsBesideShelf>& type);
    friend TypeAccess;
};
