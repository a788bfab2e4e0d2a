#include "game/household/cleaning/ZDETrash.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDSoundManager.h"

void ZDETrash::Wake() {
    Fill(socket);
    socket->draggableIgnoreInterogations.Add(this, &ZDETrash::HangsBeside);
    socket->CanReceive.Add(this, &ZDETrash::Catches);
    socket->OnReceivedObject.Add(this, &ZDETrash::HandleOnReceivedObject);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDETrash::BeforeSave);
}

bool ZDETrash::HangsBeside(ZDDraggableObject* draggable, Vec2 finger) {
    const Box mouth = socket->Collider()->Bounds();
    auto isOver = [&](float x) { return x > mouth.Min().x && x < mouth.Max().x; };
    return !isOver(finger.x) && !isOver(draggable->Physics()->DraggableCollider()->Bounds().center.x);
}

// Toys of a class of their own, such as a ray gun, are asked only now.
bool ZDETrash::Catches(ZDSocket*, ZDDraggableObject* draggable) {
    const bool isFromFinger = socket->GetHoverData(draggable);
    return !isFromFinger || !HangsBeside(draggable, draggable->pointerUpPosition);
}

void ZDETrash::HandleOnReceivedObject(Object*, ZDDraggableObject* draggable) {
    const ZDSocketTag* tag = draggable->ContainsTagType(socket->socketTag.name);
    if (throwSound && !(tag && tag->enterClip)) ZDSoundManager::Instance()->Play(throwSound);
    thrownAway.push_back(draggable);
    if (!_disableRoutine) _disableRoutine = StartRoutine(EmptyLater());
}

Routine ZDETrash::EmptyLater() {
    co_await EndOfFrame();
    _disableRoutine = {};
    Empty();
}

void ZDETrash::BeforeSave() {
    StopRoutine(std::exchange(_disableRoutine, {}));
    thrownAway = socket->DraggablesList();  // what is still on its way in, too
    Empty();
}

void ZDETrash::Empty() {
    for (const Ref<ZDDraggableObject>& draggable : std::exchange(thrownAway, {})) {
        if (!draggable) continue;
        socket->Remove(draggable);
        std::vector<Ref<ZDDraggableObject>> carried;
        if (draggable) draggable->Owner().AllBelow(carried);
        for (const Ref<ZDDraggableObject>& each : carried) {
            Ref<ZDSocket> basket = each ? each->HoldingSocket() : nullptr;
            if (basket && RightPlace::IsLiving(*each)) basket->Discard(each);  // a snail comes out beside the bin
            else if (each && each != draggable) each->DestroyMe();
        }
        if (draggable) draggable->DestroyMe();
    }
}

void ZDETrash::Describe(TypeBuilder<ZDETrash>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDETrash");
    type.Base<ZDBehaviour>();
    type.Field("throwSound", &ZDETrash::throwSound);
}
template struct Registered<ZDETrash>;
