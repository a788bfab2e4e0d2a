#include "game/household/table/ZDESoupLaddle.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/drinks/ZDEBowl.h"
#include "game/household/food/Eating.h"
#include "game/household/table/ZDESoupLaddleSpawner.h"
#include "game/kit/Colors.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

// Not at the start: the finger that made the ladle may be lifted before that.
void ZDESoupLaddle::Wake() {
    if (!Fill(draggable)) return;
    draggable->OnPointerUp.Add(this, &ZDESoupLaddle::Released);
    draggable->OnOverHoverHold.Add(this, &ZDESoupLaddle::HandleHoverHold);
    draggable->OnOverSocketEnter.Add(this, &ZDESoupLaddle::HandleSocketEnter);
    draggable->OnOverSocketExit.Add(this, &ZDESoupLaddle::HandleSocketExit);
    draggable->socketIgnoreInterogations.Add(this, &ZDESoupLaddle::HasNothingFor);
}

void ZDESoupLaddle::Released(Object*, Vec2) { Destroy(&Owner()); }

bool ZDESoupLaddle::HasNothingFor(ZDSocket* socket) { return isEmpty() && socket->Owner().Above<ZDEBowl>(); }

void ZDESoupLaddle::HandleHoverHold(Object*, ZDHovering* hover) {
    if (!Kit::NameContains(hover->hoverTag.name, "charmouth") || !Eating::HasWaited(draggable, 1.5f)) return;
    hovering = hover;
    EatSoup();
}

void ZDESoupLaddle::HandleSocketEnter(Object*, ZDSocket* socket) {
    curSocket = socket;
    CallLater(&ZDESoupLaddle::CheckSoup, 0.5f);
}

void ZDESoupLaddle::CheckSoup() {
    Ref<ZDSocket> socket = std::exchange(curSocket, nullptr);
    if (!isEmpty() || !Kit::IsOfType(socket, Eating::Pot)) return;
    if (Ref<ZDESoupLaddleSpawner> pot = ZDESoupLaddleSpawner::Of(*socket)) pot->PutSoupOnLaddle(this);
}

void ZDESoupLaddle::EatSoup() {
    if (!hovering || isEmpty()) return;
    Ref<SpriteRenderer> soup = soupSprite->Below<SpriteRenderer>();
    Eating::ShowCrumbsAt(*std::exchange(hovering, nullptr), soup ? soup->color : Kit::White);
    Destroy(std::exchange(soupSprite, nullptr));
    Kit::PlaySound(Eating::DefaultSound());
}

void ZDESoupLaddle::Describe(TypeBuilder<ZDESoupLaddle>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESoupLaddle");
    type.Base<ZDBehaviour>();
    type.Method("isEmpty", &ZDESoupLaddle::isEmpty);
    type.Method("CheckSoup", &ZDESoupLaddle::CheckSoup);
    type.Method("EatSoup", &ZDESoupLaddle::EatSoup);
}
template struct Registered<ZDESoupLaddle>;
