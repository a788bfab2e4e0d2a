#include "game/castle/entrance/ZDCCastleFlowerDestroyer.h"
#include "engine/animation/AnimationName.h"
#include "engine/animation/StateMachine.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static const ContentName<ZDCCastleFlowerDestroyer> IsPlanted("isPlanted", NameOf::MachineVariable),
    FlowerIndex("flowerIndex", NameOf::MachineVariable), PotIsEmptied("OnReset", NameOf::MachineEvent);

void ZDCCastleFlowerDestroyer::Start() {
    FillFromParent(machine);
    Kit::OnTap(this, &ZDCCastleFlowerDestroyer::HandlePointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCCastleFlowerDestroyer::Rest);
}

void ZDCCastleFlowerDestroyer::HandlePointerDown(Object*, Vec2) {
    if (++tapCount == 3) return ClearFlower();
    Place().SetScale({0.9f, 0.9f, 1});
    bouncing = Kit::TapLock(Owner());
    Tweens::Start(&Owner(), {.kind = TweenKind::ScaleTo,
                             .to = Vec3{1, 1, 1},
                             .time = 0.5f,
                             .ease = Ease::OutElastic,
                             .then = {this, &ZDCCastleFlowerDestroyer::EnableTap}});
}

void ZDCCastleFlowerDestroyer::EnableTap() { bouncing = {}; }

void ZDCCastleFlowerDestroyer::ClearFlower() {
    tapCount = 0;
    Kit::PlayEffect(psPos);
    if (machine) {
        machine->Set(IsPlanted, false);
        machine->Set(FlowerIndex, 0);
        machine->SendEvent(PotIsEmptied);
    }
    // Each flower is a bare object around its pictures. The pictures stay on, ready for the next planting.
    Kit::EachBelow<Transform>(&Owner(), Inactive::Skip, [this](Transform& part) {
        if (&part != &Place() && !part.Owner().Get<SpriteRenderer>()) Kit::Hide(&part.Owner());
    });
    Kit::Enable(Owner().Get<BoxCollider>(), false);
}

void ZDCCastleFlowerDestroyer::Rest() {
    if (!bouncing) return;
    Tweens::Stop(&Owner());
    Place().SetScale({1, 1, 1});
    EnableTap();
}

void ZDCCastleFlowerDestroyer::Describe(TypeBuilder<ZDCCastleFlowerDestroyer>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleFlowerDestroyer");
    type.Base<ZDBehaviour>();
    type.Field("psPos", &ZDCCastleFlowerDestroyer::psPos);
    type.Method("EnableTap", &ZDCCastleFlowerDestroyer::EnableTap);
}
template struct Registered<ZDCCastleFlowerDestroyer>;
