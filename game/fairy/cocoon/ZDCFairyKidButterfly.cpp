#include "game/fairy/cocoon/ZDCFairyKidButterfly.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/fairy/cocoon/ZDEFairyOpenCocoon.h"
#include "game/fairy/flight/FairyRoad.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyKidButterfly::OnPointerDown(Object*, Vec2) { StartRoutine(FlyAnimation()); }

Routine ZDCFairyKidButterfly::FlyAnimation() {
    lock = Kit::TapLock(Owner());
    Kit::PlayEffect(psPos);
    Kit::PlayEffect(psPos2);
    ac.Loop(*this, sound);
    Ref<ZDEClickObjectAnimation> wings = Owner().Get<ZDEClickObjectAnimation>();
    if (wings) wings->PlayAnimation(true);

    Vec2 exit = butterflyExit ? Vec2(butterflyExit->WorldPosition()) : startPos;
    FairyRoad::Points road = FairyRoad::Wander(WorldPosition(), exit, minMaxX, minMaxY);
    FairyRoad::SetLineRendererToPoints(Place(), road);
    for (FairyRoad::Flight flight(&Place(), road, 0.2f); flight.Step();) co_await NextFrame();

    if (wings) {
        wings->StopAnimation(true);
        wings->ResetAnimation(true);
    }
    ac.Stop();
    co_await Seconds(10);
    ReturnToCocoon();
}

void ZDCFairyKidButterfly::ReturnToCocoon() {
    lock = {};
    Kit::StopEffect(psPos);
    Kit::StopEffect(psPos2);
    Place().SetWorldPosition({startPos.x, startPos.y, 0});
    if (auto home = cocoon ? cocoon->Get<ZDEFairyOpenCocoon>() : nullptr) home->Close();
    SetActive(false);
}

void ZDCFairyKidButterfly::Describe(TypeBuilder<ZDCFairyKidButterfly>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyKidButterfly");
    type.Base<ZDInteractive>();
    type.Field("minMaxX", &ZDCFairyKidButterfly::minMaxX);
    type.Field("minMaxY", &ZDCFairyKidButterfly::minMaxY);
    type.Field("butterflyExit", &ZDCFairyKidButterfly::butterflyExit);
    type.Field("startPos", &ZDCFairyKidButterfly::startPos);
    type.Field("psPos", &ZDCFairyKidButterfly::psPos);
    type.Field("psPos2", &ZDCFairyKidButterfly::psPos2);
    type.Field("cocoon", &ZDCFairyKidButterfly::cocoon);
    type.Field("sound", &ZDCFairyKidButterfly::sound);
}
template struct Registered<ZDCFairyKidButterfly>;
