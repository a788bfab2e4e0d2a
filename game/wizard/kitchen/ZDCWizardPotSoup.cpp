#include "game/wizard/kitchen/ZDCWizardPotSoup.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/table/ZDECereal.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/wizard/kitchen/ZDCWizardMagicCloud.h"

namespace {
bool IsLadle(const ZDDraggableObject& thing) { return thing.Owner().Get<ZDEDataHolder>(); }

Ref<SceneObject> SoupOf(const ZDDraggableObject& thing) {
    auto data = thing.Owner().Get<ZDEDataHolder>();
    return data ? Kit::At(data->sceneObjectsArray, 0) : nullptr;
}

void LetLadlePour(ZDDraggableObject& ladle) {
    auto pourer = ladle.Owner().Get<ZDECereal>();
    auto stream = ladle.Owner().Below<ZDEInstantiateParticleSystem>();
    if (!pourer || !stream) return;
    pourer->instPs = stream;  // saves keep the helper, but not its particles
    pourer->cerealParticle = stream->ParticleSystem();
}

void SetDissolved(ZDDraggableObject& potion, bool dissolved) {
    potion.Physics()->SetSimulated(!dissolved);
    Kit::Show(&potion.Sprites()->MainSprite()->Owner(), !dissolved);
}

void RemovePotion(ZDDraggableObject& potion) {
    SetDissolved(potion, false);
    potion.DestroyMe();
}
}

void ZDCWizardPotSoup::Start() {
    if (!clickable || !FillFromCildren(bigSpoonSocket))
        return Kit::ReportSetUp("The soup pot needs a clickable and a socket", this);
    clickable->OnPointerDown.Add(this, &ZDCWizardPotSoup::HandlePointerDown);
    bigSpoonSocket->OnDraggableHoldOverMe.Add(this, &ZDCWizardPotSoup::HandleDraggableHoldOverSocket);
    bigSpoonSocket->OnReceivedObject.Add(this, &ZDCWizardPotSoup::HandleReceivedObject);
    bigSpoonSocket->OnRemovedObject.Add(this, &ZDCWizardPotSoup::HandleRemovedObject);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardPotSoup::RemovePotions);
    ShowFire();
}

void ZDCWizardPotSoup::RemovePotions() {
    StopRoutines();
    Kit::EachBelow<ZDDraggableObject>(&bigSpoonSocket->Owner(), Inactive::Skip, [](ZDDraggableObject& thing) {
        if (!IsLadle(thing)) RemovePotion(thing);
    });
}

void ZDCWizardPotSoup::HandlePointerDown(Object*, Vec2) {
    fireIsOn = !fireIsOn;
    ShowFire();
}

void ZDCWizardPotSoup::ShowFire() {
    fireIsOn ? ac.Loop(*this, boilingSound, 0.2f) : ac.Stop();
    fireIsOn ? fireAc.Loop(*this, fireSound) : fireAc.Stop();
    Kit::EachBelow<ZDEInstantiateParticleSystem>(&Owner(), Inactive::Skip, [&](ZDEInstantiateParticleSystem& effect) {
        if (effect.Owner().Above<ZDDraggableObject>()) return;
        fireIsOn ? Kit::PlayEffect(&effect) : Kit::StopEffect(&effect);
    });
}

void ZDCWizardPotSoup::HandleDraggableHoldOverSocket(Object*, ZDDraggableObject* draggable, Vec2) {
    Ref<SceneObject> soup = SoupOf(*draggable);
    if (!soup || soup->IsActive() || bigSpoonSocket->GetHoverTime(draggable) <= 1) return;
    Kit::Show(soup);
    LetLadlePour(*draggable);
}

void ZDCWizardPotSoup::HandleReceivedObject(Object*, ZDDraggableObject* draggable) {
    if (IsLadle(*draggable)) {
        Kit::Hide(SoupOf(*draggable));
        LetLadlePour(*draggable);
        draggable->Sprites()->MainSprite()->sprite = halfSrpite;
        return;
    }
    SetDissolved(*draggable, true);
    Kit::PlayEffect(draggable->Owner().Below<ZDEInstantiateParticleSystem>());
    StartRoutine(DestoryDraggable(draggable));
    Ref<SceneObject> sky = magicCloud.Target();
    if (auto cloud = sky ? sky->Get<ZDCWizardMagicCloud>() : nullptr) cloud->PotionBroke();
}

Routine ZDCWizardPotSoup::DestoryDraggable(Ref<ZDDraggableObject> draggable) {
    co_await Seconds(1);
    if (draggable) RemovePotion(*draggable);
}

void ZDCWizardPotSoup::HandleRemovedObject(Object*, ZDDraggableObject* draggable) {
    if (!IsLadle(*draggable)) return;
    draggable->Sprites()->MainSprite()->sprite = fullSprite;
    Kit::Show(SoupOf(*draggable));
}

void ZDCWizardPotSoup::Describe(TypeBuilder<ZDCWizardPotSoup>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardPotSoup");
    type.Base<ZDBehaviour>();
    type.Field("clickable", &ZDCWizardPotSoup::clickable);
    type.Field("halfSrpite", &ZDCWizardPotSoup::halfSrpite);
    type.Field("fullSprite", &ZDCWizardPotSoup::fullSprite);
    type.Field("fireIsOn", &ZDCWizardPotSoup::fireIsOn);
    type.Field("boilingSound", &ZDCWizardPotSoup::boilingSound);
    type.Field("fireSound", &ZDCWizardPotSoup::fireSound);
    type.Field("magicCloud", &ZDCWizardPotSoup::magicCloud);
}
template struct Registered<ZDCWizardPotSoup>;
