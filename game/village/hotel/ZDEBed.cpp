#include "game/village/hotel/ZDEBed.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/targets/ZDEMultipleSocketTarget.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/belongings/ZDEPillow.h"
#include "game/kit/Lists.h"

// With what the sleeper holds and wears.
static int ThingsAt(const ZDEMultipleSocketTarget* place) { return place ? Kit::Count(place->DraggablesList()) : 0; }

void ZDEBed::Start() {
    if (sleepSocket) {
        sleepSocket->OnBeforeReceivedObject.Add(this, &ZDEBed::HandleSocket);
        sleepSocket->OnReceivedObject.Add(this, &ZDEBed::HandleSocket);  // only now does the doll lie on its place
        sleepSocket->OnRemovedObject.Add(this, &ZDEBed::HandleSocket);
    }
    if (pillowSocket) {
        pillowSocket->OnReceivedObject.Add(this, &ZDEBed::HandleRecievePillow1);
        pillowSocket->OnRemovedObject.Add(this, &ZDEBed::HandleRemovePillow1);
    }
    FindPillows();
    UpdateBed();
}

int ZDEBed::InBed() const { return sleepSocket ? sleepSocket->Count() : 0; }

void ZDEBed::SetBlanket(bool isOn) {
    if (blanket && (isOn || InBed() == 0)) blanket->Owner().SetActive(isOn);
}

void ZDEBed::UpdateBed() {
    SetBlanket(InBed() > 0);
    if (target2 && pillow2)
        Log::Info("pilow2state " + std::to_string(ThingsAt(target2)) + " " + std::to_string(ThingsAt(target1)));
    ShapePillow(pillow2, target2);
    ShapePillow(pillow1, target1);
}

void ZDEBed::ShapePillow(ZDEPillow* pillow, const ZDEMultipleSocketTarget* place) const {
    if (!pillow || !place) return;
    pillow->SetState(ThingsAt(place), false);
    if (ThingsAt(place) > 0) pillow->ZDO()->Sprites()->SetLocalPosition(pillowOffset);
}

// By where they lie, not by which came first: the first pillow may be put on the second place.
void ZDEBed::FindPillows() {
    pillow1 = pillowTarget1 ? pillowTarget1->Owner().Below<ZDEPillow>() : nullptr;
    pillow2 = pillowTarget2 ? pillowTarget2->Owner().Below<ZDEPillow>() : nullptr;
}

void ZDEBed::HandleRecievePillow1(Object*, ZDDraggableObject* draggable) {
    Log::Info("rpilow");
    FindPillows();
    if (pillow1 && &pillow1->Owner() == &draggable->Owner()) {
        Log::Info("pillow " + std::to_string(ThingsAt(target1)));
        ShapePillow(pillow1, target1);
    } else {
        ShapePillow(pillow2, target2);
    }
    draggable->Physics()->UpdateDragCollider();
}

void ZDEBed::Describe(TypeBuilder<ZDEBed>& type) {
    type.Name("Game", "Zandrel.Custom.Hotel.ZDEBed");
    type.Base<ZDBehaviour>();
    type.Field("sleepSocket", &ZDEBed::sleepSocket);
    type.Field("target1", &ZDEBed::target1);
    type.Field("target2", &ZDEBed::target2);
    type.Field("pillowSocket", &ZDEBed::pillowSocket);
    type.Field("pillowTarget1", &ZDEBed::pillowTarget1);
    type.Field("pillowTarget2", &ZDEBed::pillowTarget2);
    type.Field("pillowOffset", &ZDEBed::pillowOffset);
    type.Field("blanket", &ZDEBed::blanket);
    type.Method("InBed", &ZDEBed::InBed);
    type.Method("SetBlanket", &ZDEBed::SetBlanket);
}
template struct Registered<ZDEBed>;
