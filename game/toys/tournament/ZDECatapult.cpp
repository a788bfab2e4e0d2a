#include "game/toys/tournament/ZDECatapult.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"

void ZDECatapult::Start() { Kit::RestNowAndBeforeSaves(this, &ZDECatapult::Rest); }

void ZDECatapult::OnPointerDown(Object*, Vec2) {
    if (isPlaying) return;
    Kit::PlaySoundAt(*this, catapultSound);
    StartRoutine(YLaunch());
}

Routine ZDECatapult::YLaunch() {
    Kit::TapLock lock(Owner());
    isPlaying = true;
    for (int frame = 1; frame < Kit::Count(animations); ++frame) {
        ShowFrame(frame);
        if (frame == throwingState) Throw();
        co_await Seconds(frameSpeed);
    }
    Rest();
}

void ZDECatapult::ShowFrame(int frame) {
    Kit::FlipBook(animations).Show(frame);
    if (Ref<Transform> place = Kit::At(socketPos, frame); place && rockPos)
        rockPos->SetWorldPosition(place->WorldPosition());
}

void ZDECatapult::Throw() {
    Ref<ZDDraggableObject> load = Kit::HeldBy<ZDDraggableObject>(rockPos);
    if (!load) return;
    rockPos->Discard(load);
    Vec2 push{static_cast<float>(Chance().Between(20, 39)), static_cast<float>(Chance().Between(10, 19))};
    if (load) load->Physics()->AddForce(push, ForceMode::Impulse);
}

void ZDECatapult::Rest() {
    StopRoutines();
    ShowFrame(0);
    isPlaying = false;
}

void ZDECatapult::Describe(TypeBuilder<ZDECatapult>& type) {
    using Self = ZDECatapult;
    type.Name("Game", "Zandrel.Extensions.ZDECatapult");
    type.Base<ZDInteractive>();
    type.Field("throwingState", &Self::throwingState);
    type.Field("animations", &Self::animations);
    type.Field("socketPos", &Self::socketPos);
    type.Field("frameSpeed", &Self::frameSpeed);
    type.Field("rockPos", &Self::rockPos);
    type.Field("isPlaying", &Self::isPlaying);
    type.Field("catapultSound", &Self::catapultSound);
}
template struct Registered<ZDECatapult>;
