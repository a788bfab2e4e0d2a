#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Makes the button on its object save and leave for the scene in which dolls are made.
class ZDGoToCharacterBuilder : public ZDBehaviour {
public:
    void Clicked();

protected:
    void Wake() override;

private:
    Ref<Button> button;
    Ref<SceneLoad> loading;

    static void Describe(TypeBuilder<ZDGoToCharacterBuilder>& type);
    friend TypeAccess;
};
