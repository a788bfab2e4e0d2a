#include "game/village/fair/ZDCVillageWizardBall.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/kit/Colors.h"
#include "game/kit/Effects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCVillageWizardBall::Start() {
    if (!Fill(draggable)) return;
    FillFromCildren(psPos);
    draggable->OnTapped.Add(this, &ZDCVillageWizardBall::HandleOnTapped);
    draggable->OnDestroyEvent.Add(this, &ZDCVillageWizardBall::HandleDestroyEvent);
    if (isPresent) ShowPresent();  // it may have been saved before the change
}

void ZDCVillageWizardBall::HandleOnTapped(Object*, Vec2) {
    if (std::exchange(isPresent, true)) return;
    Kit::PlaySoundAt(*this, transformSound);
    StartRoutine(ChangeToPresent());
}

Routine ZDCVillageWizardBall::ChangeToPresent() {
    Kit::PlayEffect(psPos);
    co_await Seconds(0.3f);
    ShowPresent();
}

void ZDCVillageWizardBall::HandleDestroyEvent(Object*) {
    StopRoutines();
    Show(ballSprite);
    isPresent = false;
}

void ZDCVillageWizardBall::ShowPresent() {
    draggable->Sprites()->MainSprite()->color = Kit::White;
    Show(presentSprite);
}

void ZDCVillageWizardBall::Show(Sprite* sprite) {
    draggable->Sprites()->MainSprite()->sprite = sprite;
    draggable->Physics()->UpdateDragCollider();
    draggable->Physics()->UpdateSupportCollider();
}

void ZDCVillageWizardBall::Describe(TypeBuilder<ZDCVillageWizardBall>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageWizardBall");
    type.Base<ZDBehaviour>();
    type.Field("presentSprite", &ZDCVillageWizardBall::presentSprite);
    type.Field("ballSprite", &ZDCVillageWizardBall::ballSprite);
    type.Field("transformSound", &ZDCVillageWizardBall::transformSound);
    type.Field("isPresent", &ZDCVillageWizardBall::isPresent);
}
template struct Registered<ZDCVillageWizardBall>;
