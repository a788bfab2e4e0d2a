#include "game/household/drinks/DrinkVessel.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/household/food/Eating.h"

static constexpr const char* Pouring = "pouring";

void DrinkVessel::Start() {
    LiquidSetup();
    mouthSocket.name = Eating::CharMouth;
    petMouthSocket.name = Eating::AnimalMouth;
    if (autoRefill && IsEmpty()) AskForRefill(refillDelay);  // it may have slept through the load, in a cupboard
}

void DrinkVessel::OnOverHoverHold(Object*, ZDHovering* hover) {
    if (canDrink && Eating::IsMouth(hover) && Eating::HasWaited(dho, drinkDelay)) Drink();
}

void DrinkVessel::Drink() {
    ZDELiquidItem::Drink();
    StopFilling();
    Pour(SipSize());
}

void DrinkVessel::RunPouring(Routine routine) {
    TaggedRoutines::Run(*this, Pouring, std::move(routine), TaggedRoutines::Phase::Late);
}

void DrinkVessel::StopFilling() { TaggedRoutines::Stop(*this, Pouring); }

void DrinkVessel::FillAll(float speed, Color incoming) { RunPouring(YFill(speed, incoming)); }

Routine DrinkVessel::YFill(float speed, Color incoming) {
    for (;;) {
        Fill(speed, incoming);
        co_await Seconds(0.1f);
    }
}

void DrinkVessel::Tilt(float speed, bool pour, bool) {
    if (pour) RunPouring(YRunOut(speed));
    else StopFilling();
}

Routine DrinkVessel::YRunOut(float speed) {
    for (;;) {
        RunOut(speed);
        co_await Seconds(0.1f);
    }
}

void DrinkVessel::Untilt() {
    StopFilling();
    SetTilt(0);
}

void DrinkVessel::Describe(TypeBuilder<DrinkVessel>& type) {
    type.Name("Game", "DrinkVessel");
    type.Base<ZDELiquidItem>();
    type.Field("autoRefill", &DrinkVessel::autoRefill);
    type.Field("refillDelay", &DrinkVessel::refillDelay);
    type.Field("drinkDelay", &DrinkVessel::drinkDelay);
    type.Field("mouthSocket", &DrinkVessel::mouthSocket);
    type.Field("petMouthSocket", &DrinkVessel::petMouthSocket);
    type.Method("FillAll", static_cast<void (DrinkVessel::*)()>(&DrinkVessel::FillAll));
    type.Method("FillAll", static_cast<void (DrinkVessel::*)(float)>(&DrinkVessel::FillAll));
    type.Method("FillAll", static_cast<void (DrinkVessel::*)(float, Color)>(&DrinkVessel::FillAll));
    type.Method("Tilt", &DrinkVessel::Tilt);
    type.Method("Untilt", &DrinkVessel::Untilt);
    type.Method("StopFilling", &DrinkVessel::StopFilling);
}
template struct Registered<DrinkVessel>;
