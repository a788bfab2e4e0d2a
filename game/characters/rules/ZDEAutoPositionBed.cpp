#include "game/characters/rules/ZDEAutoPositionBed.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"

static bool CanSleep(const ZDDraggableObject& draggable) {
    return draggable.Owner().Get<ZDECharacterController>() || draggable.Owner().Get<ZDEPetController>();
}

void ZDEAutoPositionBed::Start() {
    using Self = ZDEAutoPositionBed;
    if (!FillFromCildren(_sleepSocket)) return;
    _sleepSocket->OnReceivedObject.Add(this, &Self::handleReceivedObject);
    _sleepSocket->OnDraggableEnterOverMe.Add(this, &Self::SleepSocket_OnDraggableEnterOverMe);
    // It may come in from below and go on to the upper place.
    _sleepSocket->OnDraggableHoldOverMe.Add(this, &Self::SleepSocket_OnDraggableEnterOverMe);
    _sleepSocket->OnBeforeReceivedObject.Add(this, &Self::SleepSocket_OnBeforeReceivedObject);
    checkRequiredRefferences();
    ZDSharing::Instance().onAfterLoad.Add(this, &Self::ShowBlankets);  // a sleeper may have gone to another location
}

void ZDEAutoPositionBed::checkRequiredRefferences() {
    if (firstBlanket) _firstSocket = firstBlanket->Below<ZDSocket>(Inactive::Include);
    if (secondBlanket) _secondSocket = secondBlanket->Below<ZDSocket>(Inactive::Include);
    if (_firstSocket) _firstSocket->OnRemovedObject.Add(this, &ZDEAutoPositionBed::FirstSocket_OnRemovedObject);
    if (_secondSocket) _secondSocket->OnRemovedObject.Add(this, &ZDEAutoPositionBed::SecondSocket_OnRemovedObject);
    _sleepSocket->maxAcceptedItems = (firstBlanket ? 1 : 0) + (secondBlanket ? 1 : 0);
}

void ZDEAutoPositionBed::ShowBlankets() {
    Kit::Show(firstBlanket, _firstSocket && _firstSocket->FirstChild());
    Kit::Show(secondBlanket, _secondSocket && _secondSocket->FirstChild());
}

Ref<ZDSocket> ZDEAutoPositionBed::FreePlace() const {
    const Ref<ZDSocket>& nearer = _addToBottomBlanket ? _firstSocket : _secondSocket;
    const Ref<ZDSocket>& other = _addToBottomBlanket ? _secondSocket : _firstSocket;
    for (const Ref<ZDSocket>& place : {nearer, other})
        if (place && !place->FirstChild()) return place;
    return nullptr;
}

void ZDEAutoPositionBed::SleepSocket_OnDraggableEnterOverMe(Object*, ZDDraggableObject* draggable, Vec2) {
    if (CanSleep(*draggable)) _addToBottomBlanket = draggable->WorldPositionY() <= _sleepSocket->WorldPositionY();
}

// Sleepers lie in their places only, so the capacity of the first socket cannot tell that the bed is full.
void ZDEAutoPositionBed::SleepSocket_OnBeforeReceivedObject(Object*, ZDDraggableObject* draggable) {
    if (CanSleep(*draggable) && !FreePlace()) _sleepSocket->Discard(draggable);
}

void ZDEAutoPositionBed::handleReceivedObject(Object*, ZDDraggableObject* draggable) {
    Ref<ZDSocket> place = CanSleep(*draggable) ? FreePlace() : nullptr;
    if (!place) return;
    Ref<SceneObject> blanket = place == _firstSocket ? firstBlanket : secondBlanket;
    Kit::Show(blanket);
    if (!place->Receive(draggable)) Kit::Hide(blanket);
}

void ZDEAutoPositionBed::FirstSocket_OnRemovedObject(Object*, ZDDraggableObject*) { Kit::Hide(firstBlanket); }
void ZDEAutoPositionBed::SecondSocket_OnRemovedObject(Object*, ZDDraggableObject*) { Kit::Hide(secondBlanket); }

void ZDEAutoPositionBed::Describe(TypeBuilder<ZDEAutoPositionBed>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEAutoPositionBed");
    type.Base<ZDBehaviour>();
    type.Field("firstBlanket", &ZDEAutoPositionBed::firstBlanket);
    type.Field("secondBlanket", &ZDEAutoPositionBed::secondBlanket);
}
template struct Registered<ZDEAutoPositionBed>;
