#include "game/fairy/glade/ZDCFairyFlyingFairies.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/kit/Objects.h"
#include "game/kit/TapLock.h"

void ZDCFairyFlyingFairies::Start() {
    for (const Ref<Transform>& fairy : fairies)
        if (fairy) Kit::Hide(&fairy->Owner());
}

void ZDCFairyFlyingFairies::OnPointerDown(Object*, Vec2) {
    ac.Play(*this, sound);
    for (const Ref<Transform>& fairy : fairies)
        if (fairy && !fairy->Owner().IsActive()) StartRoutine(FlyAnimation(fairy));
}

FairyRoad::Points ZDCFairyFlyingFairies::GenerateRoad(const Transform& fairy) const {
    Vec2 home{fairy.WorldPosition().x, fairy.WorldPosition().y};
    FairyRoad::Points road = FairyRoad::Wander(home, home, minMaxX, minMaxY);
    FairyRoad::SetLineRendererToPoints(fairy, road);
    return road;
}

Routine ZDCFairyFlyingFairies::FlyAnimation(Ref<Transform> fairy) {
    Kit::TapLock lock(Owner());
    Kit::Show(&fairy->Owner());
    Kit::Hide(chest1);
    Kit::Show(chest2);
    Ref<ZDEClickObjectAnimation> wings = fairy->Owner().Get<ZDEClickObjectAnimation>();
    if (wings) wings->PlayAnimation(true);

    for (FairyRoad::Flight flight(fairy, GenerateRoad(*fairy), 0.2f); flight.Step();) co_await NextFrame();

    if (wings) {
        wings->StopAnimation(true);
        wings->ResetAnimation(true);
    }
    ac2.Play(*this, sound2);
    Kit::Show(chest1);
    Kit::Hide(chest2);
    Kit::Hide(&fairy->Owner());
}

void ZDCFairyFlyingFairies::Describe(TypeBuilder<ZDCFairyFlyingFairies>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyFlyingFairies");
    type.Base<ZDInteractive>();
    type.Field("fairies", &ZDCFairyFlyingFairies::fairies);
    type.Field("sound", &ZDCFairyFlyingFairies::sound);
    type.Field("sound2", &ZDCFairyFlyingFairies::sound2);
    type.Field("chest1", &ZDCFairyFlyingFairies::chest1);
    type.Field("chest2", &ZDCFairyFlyingFairies::chest2);
    type.Field("minMaxX", &ZDCFairyFlyingFairies::minMaxX);
    type.Field("minMaxY", &ZDCFairyFlyingFairies::minMaxY);
}
template struct Registered<ZDCFairyFlyingFairies>;
