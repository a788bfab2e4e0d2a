#include "game/characters/CharacterTypes.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/Engine.h"

void Describe(TypeBuilder<CharacterBodyType>& type) {
    type.Name("Game", "Zandrel.Core.CharacterBodyType");
    type.Choice("Adult", CharacterBodyType::Adult);
    type.Choice("Teenager", CharacterBodyType::Teenager);
    type.Choice("Child", CharacterBodyType::Child);
    type.Choice("Baby", CharacterBodyType::Baby);
}
template struct Registered<CharacterBodyType>;

void Describe(TypeBuilder<CharacterGender>& type) {
    type.Name("Game", "Zandrel.Core.CharacterGender");
    type.Choice("Male", CharacterGender::Male);
    type.Choice("Female", CharacterGender::Female);
}
template struct Registered<CharacterGender>;

void Describe(TypeBuilder<CharState>& type) {
    type.Name("Game", "Zandrel.Core.CharState");
    type.Choice("Standing", CharState::Standing);
    type.Choice("Sitting", CharState::Sitting);
    type.Choice("Sleeping", CharState::Sleeping);
    type.Choice("None", CharState::None);
}
template struct Registered<CharState>;

void Describe(TypeBuilder<ClothStateType>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEClothing+ClothStateType");
    type.Choice("Standing", ClothStateType::Standing);
    type.Choice("Sitting", ClothStateType::Sitting);
    type.Choice("Folded", ClothStateType::Folded);
}
template struct Registered<ClothStateType>;
