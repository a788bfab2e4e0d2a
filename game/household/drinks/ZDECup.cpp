#include "game/household/drinks/ZDECup.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/drinks/ZDEWaterSpriteController.h"
#include "game/kit/Colors.h"

void ZDECup::Start() {
    if (Kit::IsEmptyColor(defaultColor)) defaultColor = color;
    DrinkVessel::Start();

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

void ZDECup::HandleDestroy(Object* sender) {
    Rinse();
    DrinkVessel::HandleDestroy(sender);
}

void ZDECup::SetLevel(float level) {
    scale = level;
    ShowLevel();
}

void ZDECup::ShowLevel() {
    DrinkVessel::ShowLevel();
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

void ZDECup::RunOut(float speed) {
    Pour(speed);
    SetTilt(TiltAt(Level()));
}

void ZDECup::Describe(TypeBuilder<ZDECup>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECup");
    type.Base<DrinkVessel>();
    type.Field("strawSocket", &ZDECup::strawSocket);
    type.Field("defaultColor", &ZDECup::defaultColor);
    type.Method("SetRefill", &ZDECup::SetRefill);
}
template struct Registered<ZDECup>;
