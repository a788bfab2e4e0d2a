#include "game/castle/kings/ZDCKingsRoomBedToy.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/castle/kings/ZDCKingsRoomBedToysAnim.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Objects.h"
#include "game/toys/media/RoomTuneDucker.h"

void ZDCKingsRoomBedToy::Start() {
    if (clickBedToy) clickBedToy->OnPointerDown.Add(this, &ZDCKingsRoomBedToy::ClickableObject_OnPointerDown);
}

void ZDCKingsRoomBedToy::ClickableObject_OnPointerDown(Object*, Vec2) {
    isON = !isON;
    StartRoutine(isON ? TurnOn() : TurnOFF());
}

Routine ZDCKingsRoomBedToy::TurnOn() {
    co_await Seconds(1);
    isTurning = true;
    ac.Loop(*this, kingsRoomToyOverKidsBed);
    Kit::Enable(Owner().Get<RoomTuneDucker>());
    // A quick second tap may stop it before the last toy has begun.
    for (size_t i = 0; i < toys.size() && isTurning; ++i) {
        if (toys[i]) toys[i]->PlayAnimation();
        co_await Seconds(0.1f);
    }
}

Routine ZDCKingsRoomBedToy::TurnOFF() {
    co_await Seconds(1);
    isTurning = false;
    ac.Stop();
    Kit::Enable(Owner().Get<RoomTuneDucker>(), false);
    for (const auto& toy : toys)
        if (toy) toy->StopAnimation();
}

void ZDCKingsRoomBedToy::Describe(TypeBuilder<ZDCKingsRoomBedToy>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCKingsRoomBedToy");
    type.Base<ZDBehaviour>();
    type.Field("clickBedToy", &ZDCKingsRoomBedToy::clickBedToy);
    type.Field("kingsRoomToyOverKidsBed", &ZDCKingsRoomBedToy::kingsRoomToyOverKidsBed);
    type.Field("isON", &ZDCKingsRoomBedToy::isON);
    type.Field("toys", &ZDCKingsRoomBedToy::toys);
}
template struct Registered<ZDCKingsRoomBedToy>;
