#include "game/toys/playthings/ZDECandle.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Maths.h"
#include "game/kit/Sounds.h"

void ZDECandle::Start() {
    if (candleClick) candleClick->OnPointerUp.Add(this, &ZDECandle::HandleClick);
    SetOnDestroyEvent(true);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDECandle::FinishGrowing);
    OnEnabled();  // a load has bound the flame only now
}

// It was saved burning, or shut away.
void ZDECandle::OnEnabled() {
    StopRoutines();
    FinishGrowing();
    if (isLit && animated && candleSprite) StartRoutine(AnimateCandle());
}

void ZDECandle::SetOnDestroyEvent(bool value) {
    Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>();
    if (!draggable) return;
    if (value) draggable->OnDestroyEvent.AddOnce(this, &ZDECandle::Draggable_OnDestroyEvent);
    else draggable->OnDestroyEvent.Remove(this, &ZDECandle::Draggable_OnDestroyEvent);
}

void ZDECandle::HandleClick(Object*, Vec2) {
    isLit = !isLit;
    CandleLight(false, true);
}

void ZDECandle::Draggable_OnDestroyEvent(Object*) {
    isLit = false;
    CandleLight(false, false);
}

void ZDECandle::CandleLight(bool start, bool sound) {
    if (start || !candleSprite) return;
    StopRoutines();
    if (isLit || sound) Kit::PlaySound(isLit ? onSound : offSound);
    candleSprite->Owner().SetActive(isLit);
    if (isLit) StartRoutine(LitCandle());
}

void ZDECandle::SetFlameHeight(float height) { candleSprite->Place().SetScale({1, height, 1}); }

// A flame that was saved half grown would stay so.
void ZDECandle::FinishGrowing() {
    if (isLit && candleSprite) SetFlameHeight(1);
}

Routine ZDECandle::LitCandle() {
    for (float count = 0; count < 1;) {
        count = Kit::Clamp01(count + lightUpSpeed * Clock::FrameTime);
        SetFlameHeight(std::max(count, 0.005f));
        co_await NextFrame();
    }
    if (animated) co_await AnimateCandle();
}

Routine ZDECandle::AnimateCandle() {
    for (float direction = 1;;) {
        float height = candleSprite->Place().Scale().y;
        if (height > 1.1f) direction = -1;
        if (height < 0.92f) direction = 1;
        SetFlameHeight(height + animSpeed * Clock::FrameTime * direction);
        co_await NextFrame();
    }
}

void ZDECandle::Describe(TypeBuilder<ZDECandle>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECandle");
    type.Base<ZDBehaviour>();
    type.Field("candleSprite", &ZDECandle::candleSprite);
    type.Field("candleClick", &ZDECandle::candleClick);
    type.Field("animated", &ZDECandle::animated);
    type.Field("onSound", &ZDECandle::onSound);
    type.Field("offSound", &ZDECandle::offSound);
    type.Field("animSpeed", &ZDECandle::animSpeed);
    type.Field("lightUpSpeed", &ZDECandle::lightUpSpeed);
    type.Field("isLit", &ZDECandle::isLit);
    type.Method("HandleClick", &ZDECandle::HandleClick);
    type.Method("CandleLight", &ZDECandle::CandleLight);
}
template struct Registered<ZDECandle>;
