#include "game/characters/care/ZDEDiaper.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/behaviours/carrying/ZDEFadeObject.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Holders.h"

// Not in `Start`: one that was saved while it faded is disabled, and must still hear that it has come back.
void ZDEDiaper::Wake() {
    ZDInteractive::Wake();
    if (!usedSprite || (!mySpriteRenderer && !FillFromCildren(mySpriteRenderer))) return SetEnabled(false);
    Fill(physics);
    Fill(fadeObject);
    SetDestroyHandler();
}

void ZDEDiaper::SetDestroyHandler() {
    Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>();
    if (!draggable) return;
    defaultSprite = mySpriteRenderer->sprite;
    draggable->OnDestroyEvent.AddOnce(this, &ZDEDiaper::Draggable_OnDestroyEvent);
    ZDSharing::Instance().onBeforeSave.AddOnce(this, &ZDEDiaper::BeforeSaveHandler);
}

void ZDEDiaper::UpdateSprite(Sprite* sprite) {
    mySpriteRenderer->sprite = sprite;
    if (!physics) return;
    physics->UpdateDragCollider();
    physics->UpdateSupportCollider();
}

void ZDEDiaper::OnOverSocketEnter(Object*, ZDSocket* socket) { sensed = socket; }
void ZDEDiaper::OnOverSocketExit(Object*, ZDSocket*) { sensed = nullptr; }

// Over a socket that it only senses, no exit is reported before the release. A save makes fingers let go too, and would
// keep the used picture.
void ZDEDiaper::OnPointerUp(Object*, Vec2) {
    Ref<ZDSocket> socket = std::exchange(sensed, nullptr);
    if (!socket) socket = Kit::SocketOf(*this);
    if (!socket || ZDSharing::Instance().beforeSave) return;
    if (!socket->socketTag.IsEqual(mySocketTag) && !Kit::IsHand(socket)) return;
    Ref<ZDECharacterController> baby = socket->Owner().Above<ZDECharacterController>();
    if (!baby || baby->bodyType != CharacterBodyType::Baby) return;

    UpdateSprite(usedSprite);
    if (fadeObject) fadeObject->StartFade();
    if (disableScriptAfterUse) SetEnabled(false);
    if (Ref<ZDSocket> place = Kit::SocketOf(*this)) place->DiscardAll();
    SetWorldPosition(baby->WorldPosition());
}

void ZDEDiaper::Draggable_OnDestroyEvent(Object*) {
    UpdateSprite(defaultSprite);
    if (disableScriptAfterUse) SetEnabled(true);
}

void ZDEDiaper::BeforeSaveHandler() {
    if (mySpriteRenderer->sprite != defaultSprite) UpdateSprite(defaultSprite);
}

void ZDEDiaper::Describe(TypeBuilder<ZDEDiaper>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDiaper");
    type.Base<ZDInteractive>();
    type.Field("mySocketTag", &ZDEDiaper::mySocketTag);
    type.Field("mySpriteRenderer", &ZDEDiaper::mySpriteRenderer);
    type.Field("usedSprite", &ZDEDiaper::usedSprite);
    type.Field("disableScriptAfterUse", &ZDEDiaper::disableScriptAfterUse);
}
template struct Registered<ZDEDiaper>;
