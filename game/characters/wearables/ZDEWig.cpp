#include "game/characters/wearables/ZDEWig.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/Wearer.h"
#include "game/core/utilities/ZDUtilities.h"

static const ContentName<ZDEWig> PlaitDecor("sprite_decor");

namespace {
constexpr int WigOrder = 250, BehindHairOrder = 50;  // of the wig socket

void EnableColliderOf(const SpriteRenderer& ornament, bool on) {
    if (Ref<Collider> collider = ornament.Owner().Get<Collider>()) collider->SetEnabled(on);
}
}

void ZDEWig::Wake() {
    ZDEClothItem::Wake();
    type = ClothType::WIG;
    if (!headSprite && spriteRenderer) headSprite = spriteRenderer->sprite;
    if (!actAsHairExtension) return;
    for (const Ref<SpriteRenderer>& renderer : Previews::AllRenderers(Owner()))
        if (!_extensionSR && renderer->Owner().name == PlaitDecor) _extensionSR = renderer;
}

void ZDEWig::ShowHideHeadStuff(ZDSocket* socket, bool preview) {
    Wearer(socket).SortHead(nullptr, nullptr, preview ? this : nullptr);
}

void ZDEWig::ChangeSprite(Sprite* sprite) {
    if (spriteRenderer) spriteRenderer->sprite = sprite ? sprite : headSprite.Get();
    RefitColliders();
}

void ZDEWig::toggleExtensionVisibilty(bool show) {
    if (!_extensionSR) return;
    EnableColliderOf(*_extensionSR, false);
    _extensionSR->Owner().SetActive(show);
}

void ZDEWig::ActAsHairExtension(bool active, ZDECharacterController* character) {
    if (!character) character = currentCharacter;
    Ref<SpriteRenderer> hair = active && character ? character->visualData.hairRenderer : nullptr;
    if (spriteRenderer) spriteRenderer->color = hair ? hair->color : resetColor;
}

void ZDEWig::ToggleSocket(ZDSocket* socket, bool enable) {
    if (Wearer(socket).character) socket->Collider()->SetEnabled(enable);
}

// ---- in the finger and on the ground

void ZDEWig::OnPointerDown(Object* sender, Vec2 position) {
    if (holdSprite) ChangeSprite(holdSprite);
    if (actAsHairExtension) {
        toggleExtensionVisibilty(false);
        SetLocalRotation(90);
        // It hangs beside its own middle, and turns about the finger.
        Vec2& fromFinger = draggableObject->pointerOffset;
        fromFinger = {-fromFinger.y, fromFinger.x};
    }
    ZDEClothItem::OnPointerDown(sender, position);
}

void ZDEWig::OnPointerUp(Object* sender, Vec2 position) {
    ZDEClothItem::OnPointerUp(sender, position);
    if (actAsHairExtension) SetLocalRotation(0);
}

void ZDEWig::CollisionBegan(const Collision&) { Land(); }
void ZDEWig::OnGroundPlaced(Object*, Collider*) { Land(); }

void ZDEWig::Land() {
    if (IsIn(charSocket)) return;
    if (idleSprite) ChangeSprite(idleSprite);
    if (!actAsHairExtension) return;
    toggleExtensionVisibilty(false);
    SetLocalRotation(0);
}

// ---- over a head

void ZDEWig::OnOverSocketEnter(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name != charSocket) return;
    currentCharacter = Wearer(socket).character;
    if (!currentCharacter || (actAsHairExtension && socket->Count() > 0)) return;
    ChangeSprite(headSprite);  // for the preview, which is a copy
    if (actAsHairExtension) {
        if (goBehindHair) socket->SetSortingOrder(BehindHairOrder);
        ActAsHairExtension(true, currentCharacter);
        toggleExtensionVisibilty(true);
        TurnPaleOver(socket);
        GeneratePreview(socket);
    } else {
        ZDEClothItem::OnOverSocketEnter(sender, socket);
    }
    if (holdSprite) ChangeSprite(holdSprite);
    // Under a hat there is no preview, and sorting for one would switch off the very socket that it is held over.
    if (temporaryCloth) ShowHideHeadStuff(socket, true);
}

void ZDEWig::GeneratePreview(ZDSocket* socket) {
    ZDEClothItem::GeneratePreview(socket);
    toggleExtensionVisibilty(false);
}

void ZDEWig::OnOverSocketExit(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name != charSocket) return;
    if (actAsHairExtension) {
        ActAsHairExtension(false);
        currentCharacter = Wearer(socket).character;
        if (currentCharacter && socket->Count() == 0) socket->SetSortingOrder(WigOrder);
    }
    ZDEClothItem::OnOverSocketExit(sender, socket);
    ShowHideHeadStuff(socket, false);
}

void ZDEWig::OnOverSocketRecieve(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name != charSocket) return;
    ZDEClothItem::OnOverSocketRecieve(sender, socket);
    EnablePickCollider(true);
    if (actAsHairExtension) ActAsHairExtension(true);
    ShowHideHeadStuff(socket, false);
    ChangeSprite(headSprite);
    toggleExtensionVisibilty(true);
    if (!_extensionSR) return;
    EnableColliderOf(*_extensionSR, true);
    if (!currentCharacter) return;
    EnablePickCollider(false);
    if (goBehindHair) socket->SetSortingOrder(BehindHairOrder);
}

void ZDEWig::OnRemovedFromSocket(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name != charSocket) return;
    ZDEClothItem::OnRemovedFromSocket(sender, socket);
    // A hat switches the emptied socket off, and a finger loses what is switched off with it.
    if (draggableObject->isMoving) ZDUtilities::FreeTransform(*this);
    ShowHideHeadStuff(socket, false);
    RefitColliders();
    if (!actAsHairExtension) return;
    ActAsHairExtension(false);
    ToggleSocket(socket, true);
    toggleExtensionVisibilty(false);
    ChangeSprite(idleSprite);
    EnablePickCollider(true);
    if (currentCharacter) socket->SetSortingOrder(WigOrder);
}

void ZDEWig::Describe(TypeBuilder<ZDEWig>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWig");
    type.Base<ZDEClothItem, ContactReceiver>();
    type.Field("headSprite", &ZDEWig::headSprite);
    type.Field("holdSprite", &ZDEWig::holdSprite);
    type.Field("idleSprite", &ZDEWig::idleSprite);
    type.Field("actAsHairExtension", &ZDEWig::actAsHairExtension);
    type.Field("goBehindHair", &ZDEWig::goBehindHair);
    type.Field("effect", &ZDEWig::effect);
    type.Field("resetColor", &ZDEWig::resetColor);
    type.Method("ChangeSprite", &ZDEWig::ChangeSprite);
    type.Method("toggleExtensionVisibilty", &ZDEWig::toggleExtensionVisibilty);
    type.Method("ActAsHairExtension", &ZDEWig::ActAsHairExtension);
    type.Method("ToggleSocket", &ZDEWig::ToggleSocket);
}
template struct Registered<ZDEWig>;
