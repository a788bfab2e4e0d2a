#pragma once
#include <cstdint>

/// The kind of animal. It chooses a pet's poses, its voice and its group on the shelf.
enum class PetBodyType : int32_t { Dog, Cat, Hamster, Bird, Lizard, Sloth, Bunny };
