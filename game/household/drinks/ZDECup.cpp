#include "game/household/drinks/ZDECup.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/drinks/ZDEWaterSpriteController.h"
#include "game/household/food/Eating.h"
#include "game/kit/Colors.h"

static constexpr const char* GlassPour = "glasspour";

void ZDECup::Start() {
    if (Kit::IsEmptyColor(defaultColor)) defaultColor = color;
    LiquidSetup();
    mouthSocket.name = Eating::CharMouth;
    petMouthSocket.name = Eating::AnimalMouth;
    if (autoRefill && IsEmpty()) AskForRefill(refillDelay);

    Ref<ZDSocket> first = Owner().Below<ZDSocket>();
    if (!first) Log::Warning("[ZDECup] No socket detected!", this);
    for (const Ref<ZDSocket>& socket : {strawSocket, first}) {
        if (!socket) continue;
        socket->OnReceivedObject.AddOnce(this, &ZDECup::RefitTouchBox);
        socket->OnRemovedObject.AddOnce(this, &ZDECup::RefitTouchBox);
    }
}

void ZDECup::RefitTouchBox(Object*, ZDDraggableObject*) {
    if (Ref<ZDPhysics> physics = Owner().Get<ZDPhysics>()) physics->UpdateDragCollider();
}

void ZDECup::OnOverHoverHold(Object*, ZDHovering* hover) {
    if (canDrink && Eating::IsMouth(hover) && Eating::HasWaited(dho, drinkDelay)) Drink();
}

void ZDECup::HandleDestroy(Object* sender) {
    Rinse();
    ZDELiquidItem::HandleDestroy(sender);
}

void ZDECup::Drink() {
    ZDELiquidItem::Drink();
    StopFilling();
    Pour(SipSize());
}

void ZDECup::SetLevel(float level) {
    scale = level;
    ShowLevel();
}

void ZDECup::ShowLevel() {
    ZDELiquidItem::ShowLevel();
    SetWaterCollider();
    if (waterSocket) waterSocket->SetCollider(!IsFilled());
}

// The same drink must tint the glass again, so the last colour is forgotten too.
void ZDECup::Rinse() { color = lastColor = defaultColor; }

bool ZDECup::Fill(float speed, Color incoming) {
    if (IsFilled()) {
        OnIsFull.Raise(this);
        return false;
    }
    MixIn(incoming);
    bool fits = scale + speed <= maxScale;
    SetLevel(fits ? scale + 2 * speed : maxScale);
    return fits;
}

bool ZDECup::Pour(float speed) {
    bool wasEnough = scale - speed >= 0, wasFilled = IsFilled();
    SetLevel(wasEnough ? scale - speed : 0);
    if (wasFilled && !IsFilled()) OnisEmtpy.Raise(this);
    if (scale == 0) {
        AskForRefill(refillDelay);
        Rinse();
    }
    return wasEnough;
}

void ZDECup::SetRefill() {
    if (!autoRefill || !IsEmpty()) return;
    RefillUnseen(refillDelay);
    if (controller) controller->SetColor(color);
}

void ZDECup::FillAll(float speed, Color incoming) {
    TaggedRoutines::Run(*this, GlassPour, YFill(speed, incoming), TaggedRoutines::Phase::Late);
}

Routine ZDECup::YFill(float speed, Color incoming) {
    for (;;) {
        Fill(speed, incoming);
        co_await Seconds(0.1f);
    }
}

void ZDECup::Tilt(float speed, bool pour, bool) {
    if (pour) TaggedRoutines::Run(*this, GlassPour, YTilt(speed), TaggedRoutines::Phase::Late);
    else StopFilling();
}

Routine ZDECup::YTilt(float speed) {
    for (;;) {
        Pour(speed);
        SetTilt(TiltAt(Level()));
        co_await Seconds(0.1f);
    }
}

void ZDECup::Untilt() {
    StopFilling();
    SetTilt(0);
    ShowLevel();
}

void ZDECup::StopFilling() { TaggedRoutines::Stop(*this, GlassPour); }

void ZDECup::Describe(TypeBuilder<ZDECup>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECup");
    type.Base<ZDELiquidItem>();
    type.Field("strawSocket", &ZDECup::strawSocket);
    type.Field("autoRefill", &ZDECup::autoRefill);
    type.Field("mouthSocket", &ZDECup::mouthSocket);
    type.Field("petMouthSocket", &ZDECup::petMouthSocket);
    type.Field("refillDelay", &ZDECup::refillDelay);
    type.Field("drinkDelay", &ZDECup::drinkDelay);
    type.Field("defaultColor", &ZDECup::defaultColor);
    type.Method("SetRefill", &ZDECup::SetRefill);
    type.Method("FillAll", static_cast<void (ZDECup::*)()>(&ZDECup::FillAll));
    type.Method("FillAll", static_cast<void (ZDECup::*)(float)>(&ZDECup::FillAll));
    type.Method("FillAll", static_cast<void (ZDECup::*)(float, Color)>(&ZDECup::FillAll));
    type.Method("Tilt", &ZDECup::Tilt);
    type.Method("Untilt", &ZDECup::Untilt);
    type.Method("StopFilling", &ZDECup::StopFilling);
}
template struct Registered<ZDECup>;
