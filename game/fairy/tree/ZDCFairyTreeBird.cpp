#include "game/fairy/tree/ZDCFairyTreeBird.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/fairy/flight/FairyRoad.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyTreeBird::OnPointerDown(Object*, Vec2) {
    StopRoutines();  // sent off again from its exit, it must not vanish in mid-air
    Kit::PlayEffect(psPos);
    SetCollider(false);
    StartRoutine(FlyAnimation(GenerateRoad()));
}

std::vector<Vec2> ZDCFairyTreeBird::GenerateRoad() const {
    Vec2 exit = birdExit ? Vec2{birdExit->WorldPosition().x, birdExit->WorldPosition().y} : startPos;
    FairyRoad::Points road = FairyRoad::Wander(WorldPosition(), exit, minMaxX, minMaxY);
    FairyRoad::SetLineRendererToPoints(Place(), road);
    return road;
}

Routine ZDCFairyTreeBird::FlyAnimation(std::vector<Vec2> positions) {
    Ref<ZDEClickObjectAnimation> wings = Owner().Get<ZDEClickObjectAnimation>();
    if (wings) wings->PlayAnimation(true);
    for (FairyRoad::Flight flight(&Place(), positions, 0.3f); flight.Step();) {
        int i = flight.Index();
        if (i > 0 && Kit::Has(positions, i + 1))
            SetScale({Kit::At(positions, i).x > Kit::At(positions, i + 1).x ? -1.f : 1.f, 1});
        co_await NextFrame();
    }
    if (wings) {
        wings->StopAnimation(true);
        wings->ResetAnimation(true);
    }
    Kit::StopEffect(psPos);
    StartRoutine(RestoreEgg());
    if (Transform* parent = Place().Parent()) Kit::Enable(parent->Owner().Below<BoxCollider>());
}

Routine ZDCFairyTreeBird::RestoreEgg() {
    co_await Seconds(60);
    if (egg) {
        Kit::Enable(egg->Get<SpriteRenderer>());
        Kit::Enable(egg->Get<BoxCollider>());
    }
    Kit::Hide(brokenegg);
    SetCollider(true);
    Place().SetWorldPosition({startPos.x, startPos.y, 0});
    SetActive(false);
}

void ZDCFairyTreeBird::Describe(TypeBuilder<ZDCFairyTreeBird>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTreeBird");
    type.Base<ZDInteractive>();
    type.Field("minMaxX", &ZDCFairyTreeBird::minMaxX);
    type.Field("minMaxY", &ZDCFairyTreeBird::minMaxY);
    type.Field("birdExit", &ZDCFairyTreeBird::birdExit);
    type.Field("startPos", &ZDCFairyTreeBird::startPos);
    type.Field("psPos", &ZDCFairyTreeBird::psPos);
    type.Field("egg", &ZDCFairyTreeBird::egg);
    type.Field("brokenegg", &ZDCFairyTreeBird::brokenegg);
}
template struct Registered<ZDCFairyTreeBird>;
