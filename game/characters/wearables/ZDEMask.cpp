#include "game/characters/wearables/ZDEMask.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/characters/CharacterSocketData.h"
#include "game/characters/wearables/Wearer.h"
#include "game/core/objects/ZDSprites.h"

namespace {
Ref<ZDSocket> GlassesSocketBeside(ZDSocket* socket) {
    Wearer wearer(socket);
    return wearer ? wearer.Sockets().glasses : nullptr;
}
}

void ZDEMask::Wake() {
    ZDEClothItem::Wake();
    type = ClothType::MASK;
}

// A copy, and so a preview, keeps the look that it was made with.
void ZDEMask::Start() {
    bool isCopy = Owner().name.find("(Clone)") != std::string::npos || Previews::IsPreview(Owner());
    if (draggableObject->DoNotHaveASocketParent() && !isCopy) SetFolded();
    else if (draggableObject->HaveASocketParent() && !IsIn(charSocket)) SetHanged();
}

void ZDEMask::Show(BaseClothState look) {
    if (Ref<SpriteRenderer> main = draggableObject->Sprites()->MainSprite())
        main->sprite = singleState ? maskStates.normal : maskStates.For(look);
}

void ZDEMask::SetFolded() { Show(BaseClothState::FOLDED); }
void ZDEMask::SetHanged() { Show(BaseClothState::HANGED); }
void ZDEMask::SetBase() { Show(BaseClothState::NORMAL); }
void ZDEMask::ChangeState() { Show(dragState); }

void ZDEMask::ShowHideHeadStuff(ZDSocket* socket, bool preview) {
    Wearer(socket).SortHead(nullptr, preview ? this : nullptr, nullptr);
}

void ZDEMask::ShowHideHeadStuff(ZDBehaviour* dollOrMannequin, bool, bool preview) {
    Wearer wearer(dollOrMannequin);
    wearer.ShowWig(preview);
    wearer.SortHead(nullptr, preview ? this : nullptr, nullptr);
}

void ZDEMask::OnPointerDown(Object* sender, Vec2 position) {
    ChangeState();
    RefitColliders();
    ZDEClothItem::OnPointerDown(sender, position);
}

void ZDEMask::OnPointerUp(Object* sender, Vec2 position) {
    if (!IsIn(charSocket)) SetFolded();
    else if (draggableObject->HaveASocketParent()) SetBase();
    RefitColliders();
    ZDEClothItem::OnPointerUp(sender, position);
}

void ZDEMask::OnOverSocketEnter(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name != charSocket) return;
    SetBase();
    RefitColliders();
    ZDEClothItem::OnOverSocketEnter(sender, socket);
    ShowHideHeadStuff(socket, true);
}

void ZDEMask::OnOverSocketExit(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name != charSocket) return;
    ChangeState();
    RefitColliders();
    ZDEClothItem::OnOverSocketExit(sender, socket);
    ShowHideHeadStuff(socket, false);
}

void ZDEMask::OnOverSocketRecieve(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name != charSocket) return;
    ZDEClothItem::OnOverSocketRecieve(sender, socket);
    SetBase();
    ShowHideHeadStuff(socket, false);
    EnableColliders(true);
    Ref<ZDSocket> glasses = discardGlasses ? GlassesSocketBeside(socket) : nullptr;
    if (!glasses) return;
    glasses->DiscardAll();
    if (!glasses->Collider()->IsEnabled()) return;
    glasses->Collider()->SetEnabled(false);
    disabledGlassesSocket = true;
}

void ZDEMask::OnRemovedFromSocket(Object* sender, ZDSocket* socket) {
    SetFolded();
    RefitColliders();
    ZDEClothItem::OnRemovedFromSocket(sender, socket);
    ShowHideHeadStuff(socket, false);
    if (!std::exchange(disabledGlassesSocket, false) || !discardGlasses) return;
    if (Ref<ZDSocket> glasses = GlassesSocketBeside(socket)) glasses->Collider()->SetEnabled(true);
}

void ZDEMask::Describe(TypeBuilder<ZDEMask>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMask");
    type.Base<ZDEClothItem>();
    type.Field("blockMouth", &ZDEMask::blockMouth);
    type.Field("maskStates", &ZDEMask::maskStates);
    type.Field("maskInFront", &ZDEMask::maskInFront);
    type.Field("singleState", &ZDEMask::singleState);
    type.Field("keepHairAndWig", &ZDEMask::keepHairAndWig);
    type.Field("discardGlasses", &ZDEMask::discardGlasses);
    type.Field("disabledGlassesSocket", &ZDEMask::disabledGlassesSocket);
    type.Field("charSocket", &ZDEMask::charSocket);
    type.Method("SetFolded", &ZDEMask::SetFolded);
    type.Method("SetHanged", &ZDEMask::SetHanged);
    type.Method("SetBase", &ZDEMask::SetBase);
    type.Method("ChangeState", &ZDEMask::ChangeState);
    type.Method<void, ZDEMask, ZDBehaviour*, bool, bool>("ShowHideHeadStuff", &ZDEMask::ShowHideHeadStuff);
}
template struct Registered<ZDEMask>;
