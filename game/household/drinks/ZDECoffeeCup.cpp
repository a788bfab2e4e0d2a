#include "game/household/drinks/ZDECoffeeCup.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Blend.h"
#include "game/kit/Holders.h"
#include "game/kit/TapLock.h"

void ZDECoffeeCup::Start() {
    picture = Owner().Below<SpriteRenderer>(Inactive::Include);
    if (picture) whole = picture->sprite;
    if (Draggable()) Draggable()->OnDestroyEvent.Add(this, &ZDECoffeeCup::Mend);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDECoffeeCup::BeforeSave);
}

float ZDECoffeeCup::Amount() const { return growThis ? growThis->Scale().x : 0; }

bool ZDECoffeeCup::HasRoom() const {
    Ref<ZDSocket> place = Kit::SocketOf(*this);
    const bool hangs = place && place->socketTag == hangedSocket.socketTag;  // on its side
    return !isBroken && !hangs && Amount() < 1;
}

void ZDECoffeeCup::SetAmount(float amount) {
    if (growThis) growThis->SetScale({amount, amount, growThis->Scale().z});
}

void ZDECoffeeCup::StartGrowingCoffee() {
    if (!isBroken) StartRoutine(YGrow());
}

Routine ZDECoffeeCup::YGrow() {
    while (growThis && Amount() < 1) {
        growThis->SetScale(growThis->Scale() + Vec3{0.001f, 0.001f, 0});
        co_await NextFrame();
    }
}

void ZDECoffeeCup::OnPointerDown(Object*, Vec2) {
    if (picture) picture->Place().SetAngles({});
}

void ZDECoffeeCup::OnPointerUp(Object*, Vec2) { currentY = WorldPositionY(); }

void ZDECoffeeCup::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (socket->socketTag != hangedSocket.socketTag) return;
    if (Amount() > 0.01f && !socket->isRestoring) socket->Discard(Draggable());
    else if (picture) picture->Place().SetAngles(rotate);
}

void ZDECoffeeCup::OnGroundDroped(Object*, const Collision&) {
    if (isBroken || !picture || currentY - WorldPositionY() <= breakingDistance) return;
    picture->sprite = Amount() > 0.5f ? brokenWithCoffee : broken;
    isBroken = true;
    StopGrowingCoffee();
    SetAmount(0);
    TaggedRoutines::Run(*this, "fade", YFadeAway());
}

Routine ZDECoffeeCup::YFadeAway() {
    {
        Kit::TapLock lock(Owner());
        co_await Seconds(4);
        for (float t : Kit::Blend(3)) {
            picture->color.a = 1 - t;
            co_await NextFrame();
        }
    }
    Draggable()->DestroyMe();
}

void ZDECoffeeCup::BeforeSave() {
    if (isBroken && Draggable()) Draggable()->DestroyMe();
}

void ZDECoffeeCup::Mend(Object*) {
    TaggedRoutines::Stop(*this, "fade");
    StopGrowingCoffee();
    SetAmount(0);
    isBroken = false;
    currentY = 0;
    if (!picture) return;
    picture->sprite = whole;
    picture->color.a = 1;
    picture->Place().SetAngles({});
}

void ZDECoffeeCup::Describe(TypeBuilder<ZDECoffeeCup>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECoffeeCup");
    type.Base<ZDInteractive>();
    type.Field("broken", &ZDECoffeeCup::broken);
    type.Field("brokenWithCoffee", &ZDECoffeeCup::brokenWithCoffee);
    type.Field("growThis", &ZDECoffeeCup::growThis);
    type.Field("isBroken", &ZDECoffeeCup::isBroken);
    type.Field("rotate", &ZDECoffeeCup::rotate);
    type.Field("hangedSocket", &ZDECoffeeCup::hangedSocket);
    type.Method("StartGrowingCoffee", &ZDECoffeeCup::StartGrowingCoffee);
    type.Method("StopGrowingCoffee", &ZDECoffeeCup::StopGrowingCoffee);
}
template struct Registered<ZDECoffeeCup>;
