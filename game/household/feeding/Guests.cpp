#include "game/household/feeding/Guests.h"
#include <array>
#include <cmath>
#include "engine/physics/Collider.h"
#include "engine/physics/LayerMask.h"
#include "engine/physics/Physics.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/household/food/Eating.h"

namespace {
constexpr float Reach = 2;          // from the middle of the bowl: who is let go on it rolls aside that far
constexpr float MouthsUpTo = 1.3f;  // above the foot of the bowl

bool IsAtRest(const ZDDraggableObject& thing) {
    return !thing.IsWithSomebody() && !thing.HaveASocketParent() && !thing.IsFalling();
}
}

bool Guests::AreAt(ZDDraggableObject& bowl) {
    if (!IsAtRest(bowl)) return false;
    std::array<Ref<engine::Collider>, 32> hits;
    const int count = engine::Physics::OverlapBox(bowl.WorldPosition() + Vec2{0, MouthsUpTo / 2},
                                                  {2 * Reach, MouthsUpTo}, LayerMask::Of(PhysicsLayer::L_SOCKET), hits);
    for (const Ref<engine::Collider>& hit : std::span(hits).first(static_cast<size_t>(count))) {
        Ref<ZDHovering> mouth = hit->Owner().Get<ZDHovering>();
        if (!mouth || mouth->hoverTag.name != Eating::AnimalMouth) continue;
        Ref<ZDDraggableObject> animal = mouth->Owner().Above<ZDDraggableObject>();
        const float place = animal ? animal->WorldPositionX() : mouth->WorldPositionX();
        if ((animal && !IsAtRest(*animal)) || std::abs(place - bowl.WorldPositionX()) > Reach) continue;
        if (Ref<ZDEPetController> pet = animal ? animal->Owner().Get<ZDEPetController>() : nullptr)
            pet->LookTo(bowl.WorldPositionX() < place);
        return true;
    }
    return false;
}
