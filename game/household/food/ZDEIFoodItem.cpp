#include "game/household/food/ZDEIFoodItem.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"

void Describe(TypeBuilder<ZDEIFoodItem>& type) { type.Name("Game", "Zandrel.Extensions.ZDEIFoodItem"); }
template struct Registered<ZDEIFoodItem>;
