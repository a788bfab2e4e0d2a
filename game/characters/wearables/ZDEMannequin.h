#pragma once
#include "engine/scene/Component.h"
#include "game/characters/CharacterTypes.h"
#include "game/core/Engine.h"

/// Tells the size of a stand that wears nothing itself. ZDECharacterMannequin is the one that can be dressed.
class ZDEMannequin : public Component {
public:
    CharacterBodyType bodyType{};

private:
    static void Describe(TypeBuilder<ZDEMannequin>& type);
    friend TypeAccess;
};
