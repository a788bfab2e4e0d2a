#include "game/household/table/ZDEKetchup.h"
#include <algorithm>
#include <array>
#include <span>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/LayerMask.h"
#include "engine/physics/Physics.h"
#include "game/characters/poses/Pose.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

// Food lies below the bottle, or behind it when the bottle was brought right onto it.
void ZDEKetchup::Probe() {
    Vec2 point = WorldPosition() + Vec2(raycastOffset);
    float middle = Draggable()->Physics()->DraggableCollider()->Bounds().center.y;
    std::array<RayHit, 16> hits;
    int count = engine::Physics::LineAll(point, {point.x, std::max(point.y, middle)},
                                         LayerMask::Of(PhysicsLayer::L_INTERACTIVE), hits);
    float lift = 0;  // so that the sauce still comes from above
    bool isOverFood = false;
    for (const RayHit& hit : std::span(hits).first(static_cast<size_t>(count))) {
        if (&hit.collider->Owner() == &Owner()) continue;
        myFoodItem = hit.collider->Owner().Get<ZDEFoodItem>();
        lift = hit.distance;
        isOverFood = myFoodItem && myFoodItem->generalConsumeSound != GeneralConsumingSound::Drink;
        if (myFoodItem) break;
    }
    if (!isOverFood) return DefaultState();
    constexpr float Squeeze = 0.8f;  // seconds
    Draggable()->NoteWorkBeside(Squeeze);
    bool isRight = myFoodItem->WorldPositionX() < WorldPositionX();
    NewState((isRight ? offsetRight : offsetLeft) + Vec2{0, lift}, isRight ? rotRight : rotLeft);
}

void ZDEKetchup::Pose(Vec2 offset, float rotation) {
    Ref<ZDSprites> mySprites = Draggable()->Sprites();
    mySprites->SetWorldRotation(rotation);
    mySprites->SetLocalPosition(offset);
}

void ZDEKetchup::NewState(Vec2 offset, float rotation) {
    isCalled = true;
    Kit::PlayEffect(particle);
    PlayAudio();
    Pose(offset, rotation);
    if (myFoodItem) OnStartSaucing.Raise(&myFoodItem->Owner());
}

void ZDEKetchup::DefaultState() {
    isCalled = false;
    Kit::StopEffect(particle);
    StopAudio();
    Pose({}, 0);
    if (myFoodItem) OnStopSaucing.Raise(&myFoodItem->Owner());
}

void ZDEKetchup::OnPointerUp(Object*, Vec2) {
    if (isCalled) DefaultState();
}

void ZDEKetchup::Describe(TypeBuilder<ZDEKetchup>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEKetchup");
    type.Base<ZDInteractive>();
    type.Field("particle", &ZDEKetchup::particle);
    type.Field("raycastOffset", &ZDEKetchup::raycastOffset);
    type.Field("offsetLeft", &ZDEKetchup::offsetLeft);
    type.Field("rotLeft", &ZDEKetchup::rotLeft);
    type.Field("offsetRight", &ZDEKetchup::offsetRight);
    type.Field("rotRight", &ZDEKetchup::rotRight);
    type.Field("sound", &ZDEKetchup::sound);
    type.Field("is3D", &ZDEKetchup::is3D);
    type.Event("OnStartSaucing", &ZDEKetchup::OnStartSaucing);
    type.Event("OnStopSaucing", &ZDEKetchup::OnStopSaucing);
    type.Method("DefaultState", &ZDEKetchup::DefaultState);
    type.Method("PlayAudio", &ZDEKetchup::PlayAudio);
    type.Method("StopAudio", &ZDEKetchup::StopAudio);
}
template struct Registered<ZDEKetchup>;
