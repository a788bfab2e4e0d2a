#include "game/behaviours/carrying/ZDESpriteManager.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"

static Ref<SpriteRenderer> MainSpriteOf(ZDDraggableObject* draggable) {
    return draggable && draggable->Sprites() ? draggable->Sprites()->MainSprite() : nullptr;
}

void ZDESpriteManager::Start() {
    Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>();
    if (!draggable) return;
    ShowLookInSocket(nullptr);
    draggable->OnDestroyEvent.Add(this, &ZDESpriteManager::HandleLeavesPlay);
    if (Ref<ZDEStackable> pile = Owner().Get<ZDEStackable>())
        pile->OnUnstackParent.Add(this, &ZDESpriteManager::ShowLookInSocket);
}

void ZDESpriteManager::ShowLookInSocket(Object*) {
    if (Ref<ZDSocket> socket = Kit::SocketOf(*this)) OnBeforeSocketReceive(nullptr, socket);
}

void ZDESpriteManager::OnDestroyed() {
    if (setDragStateOnDestroy) SetMainSprite(onDrag, onDragRotation, false);
    else if (setGroundStateOnDestroy) SetMainSprite(onGround, onGroundRotation, false);
    ZDInteractive::OnDestroyed();
}

void ZDESpriteManager::SetMainSprite(Sprite* sprite, float angle, bool refit) {
    Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>();
    Ref<SpriteRenderer> main = MainSpriteOf(draggable);
    Ref<ZDEStackable> stackable = Owner().Get<ZDEStackable>();
    if (!main || (stackable && !stackable->stack.empty())) return;
    if (sprite && sprite != main->sprite.Get()) {
        main->Place().SetAngles({0, 0, angle});
        main->sprite = sprite;
    }
    if (!refit) return;
    draggable->Physics()->UpdateDragCollider();
    draggable->Physics()->UpdateSupportCollider();
}

void ZDESpriteManager::ShowGroundLook() { SetMainSprite(onGround, onGroundRotation, true); }

void ZDESpriteManager::ShowSocketLook() {
    SetMainSprite(inSocket, inSocketRotation, true);
    AllowStacking(false);
}

void ZDESpriteManager::AllowStacking(bool allowed) {
    if (Ref<ZDEStackable> stackable = Owner().Get<ZDEStackable>(); stackable && noStackInGivenSockets)
        stackable->canStack = allowed;
}

void ZDESpriteManager::OnPointerDown(Object*, Vec2) {
    // A thing that was let go over a listed hover region is never removed from a socket.
    if (Ref<SpriteRenderer> main = MainSpriteOf(Draggable()); main && inSocket && main->sprite == inSocket)
        AllowStacking(true);
    SetMainSprite(onDrag, onDragRotation, false);  // it lands as what will lie there
}

void ZDESpriteManager::OnPointerUp(Object*, Vec2) {
    if (!Kit::IsOfType(Kit::SocketOf(*this), sockets)) ShowGroundLook();
}

void ZDESpriteManager::OnBeforeSocketReceive(Object*, ZDSocket* socket) {
    if (Kit::IsOfType(socket, sockets)) ShowSocketLook();
    else ShowGroundLook();
}

void ZDESpriteManager::OnOverHoverUp(Object*, ZDHovering* hover) {
    if (hover && Kit::Contains(sockets, hover->hoverTag)) ShowSocketLook();
}

void ZDESpriteManager::OnRemovedFromSocket(Object*, ZDSocket*) {
    ShowGroundLook();
    AllowStacking(true);
}

void ZDESpriteManager::HandleLeavesPlay(Object*) {
    if (onGround) ShowGroundLook();
    else if (onDrag) SetMainSprite(onDrag, onDragRotation, true);
    else SetMainSprite(inSocket, inSocketRotation, true);
}

void ZDESpriteManager::Describe(TypeBuilder<ZDESpriteManager>& type) {
    using Self = ZDESpriteManager;
    type.Name("Game", "Zandrel.Extensions.ZDESpriteManager");
    type.Base<ZDInteractive>();
    type.Field("setDragStateOnDestroy", &Self::setDragStateOnDestroy);
    type.Field("onDrag", &Self::onDrag);
    type.Field("onDragRotation", &Self::onDragRotation);
    type.Field("setGroundStateOnDestroy", &Self::setGroundStateOnDestroy);
    type.Field("onGround", &Self::onGround);
    type.Field("onGroundRotation", &Self::onGroundRotation);
    type.Field("inSocket", &Self::inSocket);
    type.Field("inSocketRotation", &Self::inSocketRotation);
    type.Field("sockets", &Self::sockets);
    type.Field("noStackInGivenSockets", &Self::noStackInGivenSockets);
}
template struct Registered<ZDESpriteManager>;
