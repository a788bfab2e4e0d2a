#include "game/village/fair/ZDCVillageBarrelBall.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/village/fair/ZDCVillageBarrelGame.h"
#include "game/village/fair/ZDCVillageCannon.h"

void ZDCVillageBarrelBall::Start() {
    rigidbody = Owner().Get<Body>();
    rigidbody->SetSimulated(false);  // in the barrel nothing may come to rest on it
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCVillageBarrelBall::LandForSave);
    ZDSharing::Instance().onAfterSave.Add(this, &ZDCVillageBarrelBall::FlyOn);
}

bool ZDCVillageBarrelBall::IsFlying() const { return rigidbody && rigidbody->BodyType() == BodyType::Dynamic; }

void ZDCVillageBarrelBall::CollisionBegan(const Collision&) { DestroyBall(); }
void ZDCVillageBarrelBall::TriggerBegan(Collider&, Collider& other) {
    if (other.Owner().Above<ZDCVillageBarrelGame>()) DestroyBall();
}

void ZDCVillageBarrelBall::DestroyBall() {
    if (IsFlying()) StartRoutine(DestroyBallCor());
}

Routine ZDCVillageBarrelBall::DestroyBallCor() {
    Kit::PlayEffect(Owner().Below<ZDEInstantiateParticleSystem>());
    rigidbody->SetVelocity({});
    rigidbody->SetAngularVelocity(0);
    rigidbody->SetBodyType(BodyType::Kinematic);
    co_await Seconds(0.2f);
    ReturnToCannon();
}

void ZDCVillageBarrelBall::ReturnToCannon() {
    if (!ballPlace) return;
    StopRoutines();
    LieInBarrel();
    if (Ref<ZDCVillageCannon> cannon = Owner().Above<ZDCVillageCannon>()) cannon->EnableClickPoint();
}

void ZDCVillageBarrelBall::LieInBarrel() {
    rigidbody->SetVelocity({});
    rigidbody->SetBodyType(BodyType::Kinematic);
    rigidbody->SetSimulated(false);
    Place().SetParent(ballPlace);
    Place().SetAngles({});
    Place().SetPosition({});
}

// In flight it belongs to no room.
void ZDCVillageBarrelBall::LandForSave() {
    if (!ballPlace || Place().Parent() == ballPlace.Get()) return;
    flight = {Place().WorldPosition(), Place().WorldAngles(), rigidbody->Velocity(), rigidbody->BodyType()};
    LieInBarrel();
}

void ZDCVillageBarrelBall::FlyOn() {
    if (!flight) return;
    Place().SetParent(nullptr);
    Place().SetWorldPosition(flight->position);
    Place().SetWorldAngles(flight->angles);
    rigidbody->SetSimulated(true);
    rigidbody->SetBodyType(flight->type);
    rigidbody->SetVelocity(flight->velocity);
    flight.reset();
}

void ZDCVillageBarrelBall::Describe(TypeBuilder<ZDCVillageBarrelBall>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageBarrelBall");
    type.Base<Component, ContactReceiver>();
    type.Field("ballPlace", &ZDCVillageBarrelBall::ballPlace);
    type.Method("DestroyBall", &ZDCVillageBarrelBall::DestroyBall);
}
template struct Registered<ZDCVillageBarrelBall>;
