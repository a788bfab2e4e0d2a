#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// Chooses the picture of the scene between two locations, by the name that the one who left has noted.
class ZDCMiddleSceneBackground : public ZDBehaviour {
public:
    std::vector<Ref<Sprite>> _gameBackgroundSprites;  // runes, gems, castle, village, wizard, fairy land

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<ZDCMiddleSceneBackground>& type);
    friend TypeAccess;
};
