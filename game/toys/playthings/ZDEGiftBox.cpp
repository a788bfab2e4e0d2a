#include "game/toys/playthings/ZDEGiftBox.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"

void ZDEGiftBox::Start() {
    Draggable()->OnDestroyEvent.Add(this, &ZDEGiftBox::WrapAgain);
    ShowState();
}

void ZDEGiftBox::ShowState() {
    Kit::Show(wraper, !revealed);
    Kit::Show(gift, revealed);
    Draggable()->Physics()->UpdateDragCollider();
    Draggable()->Physics()->UpdateSupportCollider();
}

void ZDEGiftBox::OnTapped(Object*, Vec2) { Unwrap(0); }

void ZDEGiftBox::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (Kit::IsHand(socket)) Unwrap(0.3f);
}

void ZDEGiftBox::Unwrap(float delay) {
    if (!revealed) TaggedRoutines::Run(*this, "reveal", YReveal(delay));
}

Routine ZDEGiftBox::YReveal(float delay) {
    co_await Seconds(delay);
    revealed = true;
    Kit::Hide(wraper);
    if (Kit::SpawnEffect(particle, WorldPosition())) co_await Seconds(0.1f);
    ShowState();
}

void ZDEGiftBox::WrapAgain(Object*) {
    TaggedRoutines::Stop(*this, "reveal");
    revealed = false;
    ShowState();
}

void ZDEGiftBox::Describe(TypeBuilder<ZDEGiftBox>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEGiftBox");
    type.Base<ZDInteractive>();
    type.Field("wraper", &ZDEGiftBox::wraper);
    type.Field("gift", &ZDEGiftBox::gift);
    type.Field("particle", &ZDEGiftBox::particle);
    type.Field("revealed", &ZDEGiftBox::revealed);
}
template struct Registered<ZDEGiftBox>;
