#include "game/household/feeding/ZDEPetWaterBowl.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/household/feeding/Guests.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEPetWaterBowl::Start() {
    if (drinkPSInstantiator) drinkPS = drinkPSInstantiator->ParticleSystem();
    LiquidSetup();
    CallRepeatedly(&ZDEPetWaterBowl::Serve, 1, 1);
}

void ZDEPetWaterBowl::Serve() {
    if (IsEmpty() || !dho) return;
    if (dho->IsVisibleByCamera() && Guests::AreAt(*dho)) Drink();  // unseen it fills up again: they would never end
    else if (!dho->isMoving) StopParticles();
}

void ZDEPetWaterBowl::OnDisabled() {
    StopRoutines();
    isFilling = false;
}

void ZDEPetWaterBowl::Drink() {
    if (IsEmpty()) return;
    ZDEBottle::Drink();
    StartParticles();
}

void ZDEPetWaterBowl::StartParticles() {
    if (drinkPS) drinkPS->Play();
}

void ZDEPetWaterBowl::StopParticles() {
    if (drinkPS) drinkPS->Stop();
}

void ZDEPetWaterBowl::OnOverHoverExit(Object*, ZDHovering*) { StopParticles(); }

void ZDEPetWaterBowl::OnPointerUp(Object*, Vec2) {
    if (IsEmpty() && autoRefill && !isFilling) StartRoutine(refill());
}

Routine ZDEPetWaterBowl::refill() {
    isFilling = true;
    co_await Seconds(2);
    while (scale <= 1) {
        scale += 0.01f;
        ShowLevel();
        co_await Seconds(0.01f);
    }
    isFilling = false;
}

void ZDEPetWaterBowl::Describe(TypeBuilder<ZDEPetWaterBowl>& type) {
    using Self = ZDEPetWaterBowl;
    type.Name("Game", "Zandrel.Extensions.ZDEPetWaterBowl");
    type.Base<ZDEBottle>();
    type.Field("drinkPSInstantiator", &Self::drinkPSInstantiator);
    type.Method("StartParticles", &Self::StartParticles);
    type.Method("StopParticles", &Self::StopParticles);
}
template struct Registered<ZDEPetWaterBowl>;
