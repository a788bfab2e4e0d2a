#include "game/characters/wearables/ZDEHat.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/Wearer.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDSharing.h"

void ZDEHat::Wake() {
    ZDEClothItem::Wake();
    type = ClothType::HAT;
    if (!hatStates.normal && spriteRenderer) hatStates.normal = spriteRenderer->sprite;
}

void ZDEHat::ChangeState(BaseClothState state, bool changeDragCollider) {
    if (spriteRenderer) spriteRenderer->sprite = hatStates.For(state) ? hatStates.For(state) : hatStates.normal;
    if (changeDragCollider) RefitColliders();
}

void ZDEHat::ActAsPreview(ZDSocket* socket, bool active) { ShowHideHeadStuff(socket, active); }

void ZDEHat::ShowHideHeadStuff(ZDSocket* socket, bool preview) {
    Wearer(socket).SortHead(preview ? this : nullptr, nullptr, nullptr);
}

void ZDEHat::ShowHideHeadStuff(ZDBehaviour* dollOrMannequin, bool, bool preview) {
    Wearer wearer(dollOrMannequin);
    wearer.ShowWig(preview);
    wearer.SortHead(preview ? this : nullptr, nullptr, nullptr);
}

void ZDEHat::OnOverSocketEnter(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name != charSocket) return;
    ShowHideHeadStuff(socket, true);
    ZDEClothItem::OnOverSocketEnter(sender, socket);
}

void ZDEHat::OnOverSocketExit(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name != charSocket) return;
    ShowHideHeadStuff(socket, false);
    ZDEClothItem::OnOverSocketExit(sender, socket);
}

void ZDEHat::OnOverSocketRecieve(Object* sender, ZDSocket* socket) {
    ZDEClothItem::OnOverSocketRecieve(sender, socket);
    if (socket->socketTag.name != charSocket) return ChangeState(BaseClothState::FOLDED, true);
    ChangeState(BaseClothState::NORMAL, true);
    ShowHideHeadStuff(socket, false);
    EnablePickCollider(true);
}

void ZDEHat::OnRemovedFromSocket(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name != charSocket) return;
    ZDEClothItem::OnRemovedFromSocket(sender, socket);
    EnableColliders(true);
    ChangeState(BaseClothState::FOLDED, true);
    ShowHideHeadStuff(socket, false);
}

// In the finger it looks as on a head, but has the size in which it would be put down.
void ZDEHat::OnPointerDown(Object*, Vec2) {
    ChangeState(BaseClothState::FOLDED, true);
    ChangeState(BaseClothState::NORMAL, false);
}

void ZDEHat::OnPointerUp(Object* sender, Vec2 position) {
    if (IsIn(charSocket)) RefitInSocketNamed(charSocket);
    else ChangeState(BaseClothState::FOLDED, true);
    ZDEClothItem::OnPointerUp(sender, position);
    if (!discardWhenSleeping && !draggableObject->HaveASocketParent() && !ZDSharing::Instance().beforeSave)
        PutOnSleeper(position);
}

// Nothing can be put on a sleeper but what stays on in bed: her head itself senses nothing.
void ZDEHat::PutOnSleeper(Vec2 finger) {
    for (const Ref<ZDECharacterController>& doll : std::vector(ZDECharacterController::characters)) {
        if (!doll || doll->charState() != CharState::Sleeping || doll->IsInMenu() || !doll->socketData.hat) continue;
        Ref<Collider> head = doll->DraggableObject()->Physics()->DraggableCollider();
        if (head && head->Contains(finger) && doll->socketData.hat->Receive(draggableObject)) return;
    }
}

void ZDEHat::Describe(TypeBuilder<ZDEHat>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEHat");
    type.Base<ZDEClothItem>();
    type.Field("hatStates", &ZDEHat::hatStates);
    type.Field("effect", &ZDEHat::effect);
    type.Field("forceMaskBack", &ZDEHat::forceMaskBack);
    type.Field("discardWhenSleeping", &ZDEHat::discardWhenSleeping);
    type.Method("ChangeState", &ZDEHat::ChangeState);
    type.Method<void, ZDEHat, ZDBehaviour*, bool, bool>("ShowHideHeadStuff", &ZDEHat::ShowHideHeadStuff);
}
template struct Registered<ZDEHat>;
