#include "game/characters/wearables/ZDENeck.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"

void ZDENeck::Wake() {
    ZDEClothItem::Wake();
    type = ClothType::NECK;
}

void ZDENeck::Start() {
    bool liesAbout = draggableObject->DoNotHaveASocketParent() && Owner().name.find("(Clone)") == std::string::npos;
    if (Previews::IsPreview(Owner())) SetBase();
    else if (liesAbout || (draggableObject->HaveASocketParent() && !IsIn(charSocket))) SetFolded();
}

void ZDENeck::Show(BaseClothState look) {
    if (spriteRenderer) spriteRenderer->sprite = singleState ? hatStates.normal : hatStates.For(look);
    if (look != BaseClothState::NORMAL) draggableObject->Physics()->UpdateDragCollider();
}

void ZDENeck::SetFolded() { Show(BaseClothState::FOLDED); }
void ZDENeck::SetHanged() { Show(BaseClothState::HANGED); }
void ZDENeck::SetBase() { Show(BaseClothState::NORMAL); }
void ZDENeck::ChangeState() { Show(singleState ? BaseClothState::NORMAL : dragState); }

void ZDENeck::OnPointerDown(Object*, Vec2) { ChangeState(); }

void ZDENeck::OnPointerUp(Object*, Vec2) {
    if (IsIn(charSocket)) return RefitInSocketNamed(charSocket);
    SetFolded();
    RefitColliders(false);
}

void ZDENeck::OnOverSocketEnter(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name == charSocket) SetBase();
    ZDEClothItem::OnOverSocketEnter(sender, socket);
}

void ZDENeck::OnOverSocketExit(Object* sender, ZDSocket* socket) {
    ChangeState();
    ZDEClothItem::OnOverSocketExit(sender, socket);
}

void ZDENeck::OnOverSocketRecieve(Object* sender, ZDSocket* socket) {
    ZDEClothItem::OnOverSocketRecieve(sender, socket);
    if (socket->socketTag.name == charSocket) {
        SetBase();
        EnablePickCollider(true);
    }
    draggableObject->Physics()->UpdateDragCollider();
}

void ZDENeck::OnRemovedFromSocket(Object* sender, ZDSocket* socket) {
    ZDEClothItem::OnRemovedFromSocket(sender, socket);
    SetFolded();
    EnableColliders(true);
    RefitColliders(false);
}

void ZDENeck::Describe(TypeBuilder<ZDENeck>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDENeck");
    type.Base<ZDEClothItem>();
    type.Field("hatStates", &ZDENeck::hatStates);
    type.Field("singleState", &ZDENeck::singleState);
    type.Method("SetFolded", &ZDENeck::SetFolded);
    type.Method("SetHanged", &ZDENeck::SetHanged);
    type.Method("SetBase", &ZDENeck::SetBase);
    type.Method("ChangeState", &ZDENeck::ChangeState);
}
template struct Registered<ZDENeck>;
