#include "game/castle/ballroom/ZDCBallRoomKnight.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Objects.h"
#include "game/kit/Taps.h"

void ZDCBallRoomKnight::Start() { Kit::OnTap(this, &ZDCBallRoomKnight::KnightClick_OnPointerDown); }

void ZDCBallRoomKnight::KnightClick_OnPointerDown(Object*, Vec2) { IsUp(); }

void ZDCBallRoomKnight::IsUp() {
    if (isUp) MoveDown();
    else fanfare = StartRoutine(Moveup());
}

Routine ZDCBallRoomKnight::Moveup() {
    Kit::Hide(trompetDown);
    Kit::Show(trompetUp);
    isUp = true;
    ac.Play(*this, trompetSound);
    co_await Seconds(5.5f);
    IsUp();
}

void ZDCBallRoomKnight::MoveDown() {
    Kit::Show(trompetDown);
    Kit::Hide(trompetUp);
    isUp = false;
    ac.Stop();
    StopRoutine(fanfare);
}

void ZDCBallRoomKnight::Describe(TypeBuilder<ZDCBallRoomKnight>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBallRoomKnight");
    type.Base<Component>();
    type.Field("trompetUp", &ZDCBallRoomKnight::trompetUp);
    type.Field("trompetDown", &ZDCBallRoomKnight::trompetDown);
    type.Field("trompetSound", &ZDCBallRoomKnight::trompetSound);
}
template struct Registered<ZDCBallRoomKnight>;
