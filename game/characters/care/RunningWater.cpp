#include "game/characters/care/RunningWater.h"
#include <array>
#include <span>
#include "engine/core/LentList.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/LayerMask.h"
#include "engine/physics/Physics.h"
#include "engine/render/ParticleSystem.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/pets/PetSeat.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"

namespace {
/// Another finger holds something to the head, such as shampoo, which would foam anew in every other frame. The water
/// takes the foam off afterwards.
bool IsTended(const ZDSocket* head) { return head && !head->sensedObjects.empty(); }

/// All dolls and pets that have their mouths there.
void Wash(Vec2 middle, Vec2 size) {
    std::array<Ref<Collider>, 128> hits;  // a doll has a dozen
    const int count = engine::Physics::OverlapBox(middle, size, LayerMask::Of(PhysicsLayer::L_SOCKET), hits);
    for (const Ref<Collider>& hit : std::span(hits).first(static_cast<size_t>(count))) {
        if (!hit->Owner().Get<ZDHovering>()) continue;
        if (Ref<ZDEPetController> pet = hit->Owner().Above<ZDEPetController>()) {
            if (!IsTended(pet->socketData.hat)) PetSeat::Clean(*pet);
        } else if (Ref<ZDECharacterController> doll = hit->Owner().Above<ZDECharacterController>()) {
            if (doll->hasShampooPS() && !IsTended(doll->socketData.hat)) doll->removeShampooPS();
        }
    }
}
}

void RunningWater::Start() {
    if (auto carried = Owner().Get<ZDDraggableObject>()) carried->OnPointerHold.Add(this, &RunningWater::HandleHold);
}

void RunningWater::Rinse() {
    const Box area = Owner().Get<Collider>()->Bounds();
    Wash(area.center, area.Max() - area.Min());
}

std::optional<Box> RunningWater::Drops() const {
    std::optional<Box> area;
    LentList<Ref<ParticleSystem>> streams;
    Owner().AllBelow(*streams);
    for (const Ref<ParticleSystem>& water : *streams)
        for (const Particle& drop : water->Particles()) {
            const Box spot{drop.position, {}};
            area = area ? area->Joined(spot) : spot;
        }
    return area;
}

void RunningWater::HandleHold(Object*, Vec2) {
    constexpr float Drink = 1;
    if (auto carried = Owner().Get<ZDDraggableObject>(); carried->SocketBelow()) carried->NoteWork(Drink);  // a plant
    if (const std::optional<Box> drops = Drops()) Wash(drops->center, drops->Size());
}

void RunningWater::Describe(TypeBuilder<RunningWater>& type) {
    type.Name("Game", "RunningWater");
    type.Base<ZDBehaviour>();
    type.Method("Rinse", &RunningWater::Rinse);
}
template struct Registered<RunningWater>;
