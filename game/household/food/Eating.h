#pragma once
#include <cstdint>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ZDDraggableObject;
class ZDECharacterController;
class ZDHovering;

enum class GeneralConsumingSound : uint8_t;

// What food, drinks and cutlery have in common.
namespace Eating {

inline constexpr const char* CharMouth = "DefaultHover\\CharMouth";
inline constexpr const char* AnimalMouth = "Animals\\AnimalMouth";
inline constexpr const char* Plate = "Consumables\\Plate";
inline constexpr const char* Pot = "Kitchen\\Pot";
inline constexpr const char* TrashCan = "Miscs\\TrashCan";

bool IsMouth(const ZDHovering* hover);  // of a doll or a pet
/// The doll at whose mouth the food is now, by itself or on a dish. None for a pet, be it in a doll's arm.
Ref<ZDECharacterController> EaterOf(const Component& food);
/// Whether the thing has been over its region for more than `seconds`. The wait then begins anew.
bool HasWaited(ZDDraggableObject* thing, float seconds);
void ShowCrumbsAt(ZDHovering& mouth, const Color& color);

Ref<AudioClip> AnySoundOf(GeneralConsumingSound kind);  // from the sound manager's table, by lot
Ref<AudioClip> DefaultSound();
Ref<AudioClip> RefusalSound();

}
