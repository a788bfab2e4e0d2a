#include "game/castle/kitchen/ZDCKitchenWmBehaviour.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDCKitchenWmBehaviour::Start() {
    if (wmDoor) wmDoor->OnPointerDown.Add(this, &ZDCKitchenWmBehaviour::WmDoor_OnPointerDown);
    if (wmSwitch) wmSwitch->OnPointerDown.Add(this, &ZDCKitchenWmBehaviour::WmSwitch_OnPointerDown);
    DeactivateAllWashCicle();
    ShowDoor();
}

// Not by the socket's list: after a load that is filled later than this starts.
bool ZDCKitchenWmBehaviour::IsLoaded() const { return socket && socket->Owner().Below<ZDDraggableObject>(); }

void ZDCKitchenWmBehaviour::WmDoor_OnPointerDown(Object*, Vec2) {
    if (!startWm) return;
    wmDoorOpen = !wmDoorOpen;
    ShowDoor();
    Kit::PlaySoundAt(*this, wmDoorOpen ? washingMachineOpen : washingMachineClose);
}

void ZDCKitchenWmBehaviour::ShowDoor() {
    Kit::Show(wmDoorEmptyOpened, wmDoorOpen);
    Kit::Show(wmDoorFullClosed, !wmDoorOpen && IsLoaded());
    Kit::Show(wmDoorEmptyClosed, !wmDoorOpen && !IsLoaded());
    // Open, it takes taps beside its hinge, and leaves the laundry to the finger.
    if (Ref<BoxCollider> collider = wmDoor ? wmDoor->Owner().Get<BoxCollider>() : nullptr) {
        collider->SetSize({wmDoorOpen ? 0.6f : 1.2f, 1.2f});
        collider->SetOffset({wmDoorOpen ? -0.6f : 0, 0});
    }
}

void ZDCKitchenWmBehaviour::WmSwitch_OnPointerDown(Object*, Vec2) {
    if (startWm && IsLoaded()) StartRoutine(WmAnimation());
}

void ZDCKitchenWmBehaviour::DeactivateAllWashCicle() { Kit::FlipBook(washCicle).HideAll(); }

Routine ZDCKitchenWmBehaviour::WmAnimation() {
    startWm = false;
    ac.Loop(*this, washingMachineLoop);
    TaggedRoutines::Run(*this, "drum", Playanim());  // replaces the last pass of the wash before
    co_await Seconds(30);
    ac.Stop();
    DeactivateAllWashCicle();
    startWm = true;
}

Routine ZDCKitchenWmBehaviour::Playanim() {
    while (!startWm && !washCicle.empty())
        for (int picture = 0; picture < Kit::Count(washCicle); ++picture) {
            Kit::FlipBook(washCicle).Show(picture);
            co_await Seconds(0.2f);
        }
}

void ZDCKitchenWmBehaviour::Describe(TypeBuilder<ZDCKitchenWmBehaviour>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCKitchenWmBehaviour");
    type.Base<ZDBehaviour>();
    type.Field("wmDoor", &ZDCKitchenWmBehaviour::wmDoor);
    type.Field("wmSwitch", &ZDCKitchenWmBehaviour::wmSwitch);
    type.Field("wmDoorEmptyClosed", &ZDCKitchenWmBehaviour::wmDoorEmptyClosed);
    type.Field("wmDoorEmptyOpened", &ZDCKitchenWmBehaviour::wmDoorEmptyOpened);
    type.Field("wmDoorFullClosed", &ZDCKitchenWmBehaviour::wmDoorFullClosed);
    type.Field("washCicle", &ZDCKitchenWmBehaviour::washCicle);
    type.Field("socket", &ZDCKitchenWmBehaviour::socket);
    type.Field("wmDoorOpen", &ZDCKitchenWmBehaviour::wmDoorOpen);
    type.Field("washingMachineClose", &ZDCKitchenWmBehaviour::washingMachineClose);
    type.Field("washingMachineOpen", &ZDCKitchenWmBehaviour::washingMachineOpen);
    type.Field("washingMachineLoop", &ZDCKitchenWmBehaviour::washingMachineLoop);
}
template struct Registered<ZDCKitchenWmBehaviour>;
