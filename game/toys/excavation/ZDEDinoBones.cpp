#include "game/toys/excavation/ZDEDinoBones.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSimpleSensitiveTarget.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"

void ZDEDinoBones::Wake() {
    ZDInteractive::Wake();
    curr = Kit::Limited(curr, Kit::Count(states));
    Draggable()->socketIgnoreInterogations.Add(this, &ZDEDinoBones::HasNotBeenWashed);
    Draggable()->OnDestroyEvent.Add(this, &ZDEDinoBones::DraggableDestroy);
}

bool ZDEDinoBones::IsClean() const { return curr + 1 >= Kit::Count(states); }

void ZDEDinoBones::StartWashing() { StartRoutine(YWash()); }

Routine ZDEDinoBones::YWash() {
    do {
        co_await Seconds(changingSpeed);
        CleaningWithBrush();
    } while (!hasBeenWashed);
}

void ZDEDinoBones::CleaningWithBrush() {
    if (IsClean()) hasBeenWashed = true;
    else SetToState(++curr);
}

void ZDEDinoBones::SetToState(int index) {
    Ref<SpriteRenderer> picture = Owner().Below<SpriteRenderer>(Inactive::Include);
    if (picture && Kit::Has(states, index)) picture->sprite = Kit::At(states, index);
}

bool ZDEDinoBones::HasNotBeenWashed(ZDSocket* socket) {
    return !IsClean() && socket->HasTag(washingTag) && socket->Owner().Below<ZDSimpleSensitiveTarget>();
}

bool ZDEDinoBones::hasBeenMoved() const { return !Kit::IsOfType(Kit::SocketOf(*this), mudTag.name); }

void ZDEDinoBones::DraggableDestroy(Object*) {
    hasBeenWashed = false;
    curr = 0;
    SetToState(0);
}

void ZDEDinoBones::Describe(TypeBuilder<ZDEDinoBones>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDinoBones");
    type.Base<ZDInteractive>();
    type.WorkedOut("hasBeenMoved", &ZDEDinoBones::hasBeenMoved);
    type.Field("mudTag", &ZDEDinoBones::mudTag);
    type.Field("washingTag", &ZDEDinoBones::washingTag);
    type.Field("states", &ZDEDinoBones::states);
    type.Field("changingSpeed", &ZDEDinoBones::changingSpeed);
    type.Field("curr", &ZDEDinoBones::curr);
    type.Field("hasBeenWashed", &ZDEDinoBones::hasBeenWashed);
    type.Method("StartWashing", &ZDEDinoBones::StartWashing);
    type.Method("StopWashing", &ZDEDinoBones::StopWashing);
    type.Method("CleaningWithBrush", &ZDEDinoBones::CleaningWithBrush);
    type.Method("SetToState", &ZDEDinoBones::SetToState);
}
template struct Registered<ZDEDinoBones>;
