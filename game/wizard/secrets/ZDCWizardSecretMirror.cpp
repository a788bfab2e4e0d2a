#include "game/wizard/secrets/ZDCWizardSecretMirror.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/behaviours/frames/ZDEObjectAnimation.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/world/ZDRoomNavigator.h"
#include "game/kit/Blend.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"

void ZDCWizardSecretMirror::Start() {
    mirrorClickable->OnPointerDown.Add(this, &ZDCWizardSecretMirror::HandlePointerDown);
}

void ZDCWizardSecretMirror::HandlePointerDown(Object*, Vec2) { ChangeImage(); }

void ZDCWizardSecretMirror::ChangeImage() {
    StopRoutines();
    const bool isSeen = mirrorSprite->color.a >= 1;
    isLeaving = isSeen || objectAnimation->isPlaying;
    StartRoutine(isSeen ? FadeOut() : FadeIn());
}

int ZDCWizardSecretMirror::KeptState() const {
    return Kit::Wrapped(currentLevel + isLeaving, Kit::Count(roomPictures));
}

Routine ZDCWizardSecretMirror::FadeTo(Color end) {
    Color start = mirrorSprite->color;
    for (float t : Kit::Blend(1)) {
        mirrorSprite->color = Kit::Mix(start, end, t);
        co_await NextFrame();
    }
}

Routine ZDCWizardSecretMirror::FadeIn() {
    constexpr Color opaque{1, 1, 1, 1};
    co_await FadeTo(opaque);
    goToButton->SetCollider(true);
}

Routine ZDCWizardSecretMirror::FadeOut() {
    constexpr Color clear{1, 1, 1, 0};
    co_await FadeTo(clear);
    objectAnimation->onEndAnimReached.AddOnce(this, &ZDCWizardSecretMirror::HandleSwirlEnded);
    objectAnimation->ResetAnimation(true);
    objectAnimation->PlayTheAnimation();
}

void ZDCWizardSecretMirror::HandleSwirlEnded(Object*) {
    objectAnimation->onEndAnimReached.Remove(this, &ZDCWizardSecretMirror::HandleSwirlEnded);
    isLeaving = false;
    ShowRoom(currentLevel + 1);
    StopRoutines();  // a fade that a tap began during the swirl
    StartRoutine(FadeIn());
}

void ZDCWizardSecretMirror::ShowRoom(int number) {
    currentLevel = Kit::Wrapped(number, Kit::Count(roomPictures));
    RoomWithPicture next = Kit::At(roomPictures, currentLevel);
    mirrorSprite->sprite = next.roomPicture;
    goToButton->goToRoom = next.goToRoom;
}

void ZDCWizardSecretMirror::RoomWithPicture::Describe(TypeBuilder<RoomWithPicture>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretMirror+RoomWithPicture");
    type.Field("roomPicture", &RoomWithPicture::roomPicture);
    type.Field("goToRoom", &RoomWithPicture::goToRoom);
}
template struct Registered<ZDCWizardSecretMirror::RoomWithPicture>;

void ZDCWizardSecretMirror::Describe(TypeBuilder<ZDCWizardSecretMirror>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretMirror");
    type.Base<Component>();
    type.Field("roomPictures", &ZDCWizardSecretMirror::roomPictures);
    type.Field("goToButton", &ZDCWizardSecretMirror::goToButton);
    type.Field("currentLevel", &ZDCWizardSecretMirror::currentLevel);
    type.Field("objectAnimation", &ZDCWizardSecretMirror::objectAnimation);
    type.Field("mirrorSprite", &ZDCWizardSecretMirror::mirrorSprite);
    type.Field("mirrorClickable", &ZDCWizardSecretMirror::mirrorClickable);
}
template struct Registered<ZDCWizardSecretMirror>;
