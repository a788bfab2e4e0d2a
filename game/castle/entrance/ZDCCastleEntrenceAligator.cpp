#include "game/castle/entrance/ZDCCastleEntrenceAligator.h"
#include <algorithm>
#include <cmath>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

constexpr float MoatLeftEnd = -1.5f, MoatRightEnd = 15;

void ZDCCastleEntrenceAligator::Start() {
    aligatorSprite = Owner().Get<SpriteRenderer>();
    Kit::OnTap(this, &ZDCCastleEntrenceAligator::AligatorClick_OnPointerDown);
    AligatorMovemen();
}

void ZDCCastleEntrenceAligator::AligatorMovemen() {
    Tweens::Start(&Owner(), {.kind = TweenKind::MoveTo,
                             .to = Vec3{moveLeft ? MoatLeftEnd : MoatRightEnd, 0.79f, 31999.9f},
                             .speed = 1,
                             .ease = Ease::Linear,
                             .local = true,
                             .then = {this, &ZDCCastleEntrenceAligator::ChangeMovement}});
    if (aligatorSprite) aligatorSprite->flipX = !moveLeft;
    if (Ref<ZDHovering> mouth = Owner().Below<ZDHovering>()) {  // on the side of its head
        float ahead = std::abs(mouth->LocalPositionX());
        mouth->SetLocalPositionX(moveLeft ? -ahead : ahead);
    }
}

void ZDCCastleEntrenceAligator::ChangeMovement() { StartRoutine(FinishWait(2)); }

Routine ZDCCastleEntrenceAligator::FinishWait(float seconds) {
    co_await Seconds(seconds);
    moveLeft = !moveLeft;
    AligatorMovemen();
}

void ZDCCastleEntrenceAligator::AligatorClick_OnPointerDown(Object*, Vec2) {
    StopRoutines();
    StartRoutine(Wait(2));
}

Routine ZDCCastleEntrenceAligator::Wait(float seconds) {
    GetXposAndSet();
    AligatorHide();
    co_await Seconds(seconds);
    GetXposAndSet2();
    AligatorHide();
}

// It turns only after a swim, so tap after tap would otherwise drive it out of the moat.
float ZDCCastleEntrenceAligator::Ahead() const {
    return std::clamp(Place().Position().x + (moveLeft ? -1.5f : 1.5f), MoatLeftEnd, MoatRightEnd);
}

void ZDCCastleEntrenceAligator::GetXposAndSet() {
    Kit::PlaySoundAt(*this, outdoorsCrocodileClick);
    newPos = {Ahead(), -0.3f, 32000.3f};
}

void ZDCCastleEntrenceAligator::GetXposAndSet2() { newPos = {Ahead(), 0.79f, 31999.94f}; }

void ZDCCastleEntrenceAligator::AligatorHide() {
    Tweens::Start(&Owner(), {.kind = TweenKind::MoveTo,
                             .to = newPos,
                             .time = 2,
                             .ease = Ease::Linear,
                             .local = true,
                             .then = {this, &ZDCCastleEntrenceAligator::AligatorMovemen}});
}

void ZDCCastleEntrenceAligator::Describe(TypeBuilder<ZDCCastleEntrenceAligator>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleEntrenceAligator");
    type.Base<Component>();
    type.Field("outdoorsCrocodileClick", &ZDCCastleEntrenceAligator::outdoorsCrocodileClick);
    type.Method("AligatorMovemen", &ZDCCastleEntrenceAligator::AligatorMovemen);
    type.Method("ChangeMovement", &ZDCCastleEntrenceAligator::ChangeMovement);
    type.Method("AligatorHide", &ZDCCastleEntrenceAligator::AligatorHide);
}
template struct Registered<ZDCCastleEntrenceAligator>;
