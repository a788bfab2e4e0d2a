#include "game/castle/lounge/ZDCCastleLivingRoomBird.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

namespace Castle {

void ZDCCastleLivingRoomBird::Start() { Kit::OnTap(this, &ZDCCastleLivingRoomBird::ClickableObject_OnPointerDown); }

void ZDCCastleLivingRoomBird::ClickableObject_OnPointerDown(Object*, Vec2) {
    if (!animationDelay) animationDelay = StartRoutine(Hop());
}

Routine ZDCCastleLivingRoomBird::Hop() {
    Kit::PlaySound(playedSound);
    bool positiveForce = Chance().Between(0, 1) == 1;
    if (Ref<Body> body = Owner().Get<Body>())
        body->AddForce({positiveForce ? HopForce() : -HopForce(), 0}, ForceMode::Force);
    co_await Seconds(static_cast<float>(time));
    animationDelay = {};
}

void ZDCCastleLivingRoomBird::Describe(TypeBuilder<ZDCCastleLivingRoomBird>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleLivingRoomBird");
    type.Base<Component>();
    type.Field("playedSound", &ZDCCastleLivingRoomBird::playedSound);
    type.Field("time", &ZDCCastleLivingRoomBird::time);
}

}
template struct Registered<Castle::ZDCCastleLivingRoomBird>;
