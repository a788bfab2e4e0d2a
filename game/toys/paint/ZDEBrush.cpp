#include "game/toys/paint/ZDEBrush.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Colors.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/toys/paint/ZDEBrushColor.h"

static constexpr float SecondsToDip = 0.2f;

void ZDEBrush::Start() {
    Draggable()->OnDestroyEvent.Add(this, &ZDEBrush::Zdo_OnDestroyEvent);
    TintHead();
}

void ZDEBrush::TintHead() {
    if (brushHead) brushHead->color = Kit::IsEmptyColor(chosenColor) ? Kit::White : chosenColor;
}

void ZDEBrush::Zdo_OnDestroyEvent(Object*) {
    chosenColor = {};
    TintHead();
}

void ZDEBrush::OnPointerHold(Object*, Vec2 position) {
    if (Ref<ZDSocket> socket = Kit::FindAt<ZDSocket>(WorldPosition() + offset, rayCastFilter)) {
        foundSocket = socket;
        if (NewColor()) Draggable()->NoteWorkBeside(SecondsToDip + 0.1f);
    }
    if (foundSocket && lastFoundSocket) {
        if (!hasBeenCalled && lastFoundSocket->HasTag(colorsSocketTag.socketTag)) {
            hasBeenCalled = true;
            CancelCalls(&ZDEBrush::GetColor);
            CallLater(&ZDEBrush::GetColor, SecondsToDip);
        } else if ((position - lastMousePos).Length() > 0.03f) {
            hasBeenCalled = false;
        }
    }
    lastFoundSocket = foundSocket;
    lastMousePos = position;
}

void ZDEBrush::OnPointerUp(Object*, Vec2) { CancelCalls(&ZDEBrush::GetColor); }

Ref<ZDEBrushColor> ZDEBrush::NewColor() const {
    Ref<ZDEBrushColor> pot = foundSocket ? foundSocket->Owner().Get<ZDEBrushColor>() : nullptr;
    return pot && !Kit::IsSameColor(pot->brushColor, chosenColor) ? pot : nullptr;
}

void ZDEBrush::GetColor() {
    Ref<ZDEBrushColor> pot = NewColor();
    if (!pot) return;
    Kit::PlaySound(getColor);
    chosenColor = pot->brushColor;
    TintHead();
}

void ZDEBrush::OnOverSocketHold(Object*, ZDSocket* socket) {
    if (!socket->HasTag(eyeSocketTag.socketTag) || !lingering.IsEnough(*Draggable(), *socket)) return;
    Ref<ZDECharacterController> doll = socket->Owner().Above<ZDECharacterController>();
    Ref<SpriteRenderer> makeup = doll ? doll->visualData.makeupRenderer : nullptr;
    if (!makeup || Kit::IsEmptyColor(chosenColor) || Kit::IsSameColor(chosenColor, makeup->color)) return;
    doll->visualData.isMakeupChanged = true;
    Kit::PlaySound(addColor);
    chosenColor.a = 1;
    makeup->color = chosenColor;
}

void ZDEBrush::Describe(TypeBuilder<ZDEBrush>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBrush");
    type.Base<ZDInteractive>();
    type.Field("rayCastFilter", &ZDEBrush::rayCastFilter);
    type.Field("offset", &ZDEBrush::offset);
    type.Field("chosenColor", &ZDEBrush::chosenColor);
    type.Field("colorsSocketTag", &ZDEBrush::colorsSocketTag);
    type.Field("eyeSocketTag", &ZDEBrush::eyeSocketTag);
    type.Field("brushHead", &ZDEBrush::brushHead);
    type.Field("getColor", &ZDEBrush::getColor);
    type.Field("addColor", &ZDEBrush::addColor);
    type.Method("GetColor", &ZDEBrush::GetColor);
}
template struct Registered<ZDEBrush>;
