#pragma once
#include <cstdint>

enum class CharacterBodyType : int32_t { Adult, Teenager, Child, Baby };
enum class CharacterGender : int32_t { Male, Female };

/// The posture of a doll or a pet.
enum class CharState : int32_t { Standing, Sitting, Sleeping, None };

/// Which drawing an outfit shows.
enum class ClothStateType : int32_t { Standing = 0, Sitting = 1, Folded = 4 };
