#include "game/household/fire/ZDEExtinguisher.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/LayerMask.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/household/fire/ZDEFire.h"
#include "game/kit/Blend.h"
#include "game/kit/Effects.h"
#include "game/kit/Maths.h"
#include "game/kit/Work.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEExtinguisher::Start() { ZDSharing::Instance().onBeforeSave.Add(this, &ZDEExtinguisher::Rest); }

void ZDEExtinguisher::OnPointerHold(Object*, Vec2) {
    auto fireOn = [](const SceneObject& object) { return object.Get<ZDEFire>(); };
    Ref<ZDEFire> fire = Kit::FindWork(*Draggable(), HitPoint(), LayerMask::Of(PhysicsLayer::L_INTERACTIVE), fireOn);
    Turn(!fire);
    if (!fire) return;
    fire->Extinguish();
    _audio.Loop(*this, sound);
}

void ZDEExtinguisher::OnPointerUp(Object*, Vec2) {
    StopFoam();
    Turn(true);
}

void ZDEExtinguisher::Turn(bool back) {
    if (!rotating) StartRoutine(YRotate(back));
}

Routine ZDEExtinguisher::YRotate(bool back) {
    rotating = true;
    Ref<ZDDraggableObject> dho = Draggable();
    float start = dho->Sprites()->LocalRotation();
    for (float t : Kit::Blend(1 / 6.f)) {
        dho->Sprites()->SetLocalRotation(Kit::LerpAngle(start, back ? 0 : extinguishAngle, t));
        co_await NextFrame();
    }
    rotating = false;
    if (back) {
        StopFoam();
        onStopExtinguish.Raise(this);
    } else if (!dho->isMoving) {  // let go during the turn: nothing would end the foam
        Turn(true);
    } else if (psInstantiate && !Kit::IsEffectPlaying(psInstantiate)) {
        Kit::PlayEffect(psInstantiate);
        Kit::SortEffects(&psInstantiate->Owner(), dho->SortingLayerID(), dho->SortingOrder());
        onStartExtinguish.Raise(this);
    }
}

void ZDEExtinguisher::StopFoam() {
    Kit::ClearEffect(psInstantiate);
    _audio.Stop();
}

void ZDEExtinguisher::Rest() {
    StopRoutines();
    rotating = false;
    StopFoam();
    if (Ref<ZDSprites> sprites = Owner().Below<ZDSprites>(Inactive::Include)) sprites->SetLocalRotation(0);
}

void ZDEExtinguisher::CollisionBegan(const Collision&) { Rest(); }

void ZDEExtinguisher::Describe(TypeBuilder<ZDEExtinguisher>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEExtinguisher");
    type.Base<ZDInteractive, ContactReceiver>();
    type.Field("hitPoint", &ZDEExtinguisher::hitPoint);
    type.Field("psInstantiate", &ZDEExtinguisher::psInstantiate);
    type.Field("extinguishAngle", &ZDEExtinguisher::extinguishAngle);
    type.Field("extinguishTime", &ZDEExtinguisher::extinguishTime);
    type.Field("sound", &ZDEExtinguisher::sound);
    type.Event("onStartExtinguish", &ZDEExtinguisher::onStartExtinguish);
    type.Event("onStopExtinguish", &ZDEExtinguisher::onStopExtinguish);
}
template struct Registered<ZDEExtinguisher>;
