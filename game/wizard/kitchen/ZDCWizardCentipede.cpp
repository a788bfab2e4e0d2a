#include "game/wizard/kitchen/ZDCWizardCentipede.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/world/RoomInformations.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Rest.h"
#include "game/kit/TapLock.h"
#include "game/kit/Taps.h"

static const ContentName<ZDCWizardCentipede> CentipedeRoom("KitchenRoom", GameName::Room);

void ZDCWizardCentipede::Start() {
    Fill(sr);
    Kit::OnTap(this, &ZDCWizardCentipede::HandlePointerDown);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCWizardCentipede::HandleRoomChanged);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardCentipede::Rest);
}

void ZDCWizardCentipede::Rest() {
    Kit::StopShow(*this);
    ac.Stop();
    Place().SetWorldPosition(startPos);
    isOut = false;
}

void ZDCWizardCentipede::HandlePointerDown(Object*, Vec2) {
    StartRoutine(MoveAnimation());
    ac.Loop(*this, sound);
    Tweens::Start(
        &Owner(),
        {.to = endPos, .speed = 0.3f, .ease = Ease::Linear, .then = {this, &ZDCWizardCentipede::AnimationEnded}});
}

Routine ZDCWizardCentipede::MoveAnimation() {
    Kit::TapLock lock(Owner());
    for (int frame = 0;; frame = Kit::Wrapped(frame + 1, Kit::Count(sprites))) {
        if (sr) sr->sprite = Kit::At(sprites, frame);
        co_await Seconds(0.2f);
    }
}

void ZDCWizardCentipede::AnimationEnded() {
    ac.Stop();
    StopRoutines();
    Kit::FlipBook(sr, sprites).Show(1);
    isOut = true;
}

void ZDCWizardCentipede::HandleRoomChanged(RoomInformations*) {
    RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    if (isOut && room && room->RoomName == CentipedeRoom) Rest();
}

void ZDCWizardCentipede::Describe(TypeBuilder<ZDCWizardCentipede>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardCentipede");
    type.Base<ZDBehaviour>();
    type.Field("startPos", &ZDCWizardCentipede::startPos);
    type.Field("endPos", &ZDCWizardCentipede::endPos);
    type.Field("sprites", &ZDCWizardCentipede::sprites);
    type.Field("sound", &ZDCWizardCentipede::sound);
    type.Method("AnimationEnded", &ZDCWizardCentipede::AnimationEnded);
}
template struct Registered<ZDCWizardCentipede>;
