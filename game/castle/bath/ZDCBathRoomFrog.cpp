#include "game/castle/bath/ZDCBathRoomFrog.h"
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/castle/bath/ZDCBathRoomBigBubble.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDCBathRoomFrog::OnPointerDown(Object*, Vec2) {
    startTime = Clock::Now();
    wasBeingHeld = false;
}

void ZDCBathRoomFrog::OnPointerHold(Object*, Vec2) {
    if (!std::exchange(push, false) || !bigBubble || !mouth) return;
    StartZigZag();  // with two fingers the last bubble may still be there, and would stay for ever
    wasBeingHeld = true;
    tempBubble = &Copy(*bigBubble, &mouth->Owner());
    Kit::NeverSave(tempBubble);
    tempBubble->Place().SetPosition({0, 0, 0});
    tempBubble->Place().SetScale({0, 0, 0});
    int random = Chance().Between(0, 3);
    if (Ref<SpriteRenderer> sprite = tempBubble->Get<SpriteRenderer>(); sprite && Kit::Has(color, random))
        sprite->color = Kit::At(color, random);
    Tweens::Start(tempBubble, {.kind = TweenKind::ScaleTo,
                               .to = Vec3{0.6f, 0.6f, 0.6f},
                               .speed = 0.6f,
                               .ease = Ease::Linear,
                               .then = {this, &ZDCBathRoomFrog::StartZigZag}});
}

void ZDCBathRoomFrog::OnPointerUp(Object*, Vec2) {
    push = Clock::Reached(startTime + tapTime);
    if (!push) Croak();
    if (wasBeingHeld) StartZigZag();
}

void ZDCBathRoomFrog::Croak() {
    if (Ref<SceneObject> particle = parent ? Kit::SpawnEffect(bubble, parent->WorldPosition()) : nullptr)
        particle->Place().SetParent(parent);
    Kit::PlaySoundAt(*this, acFrog);
}

void ZDCBathRoomFrog::StartZigZag() {
    wasBeingHeld = false;
    Ref<SceneObject> released = std::exchange(tempBubble, nullptr);
    if (!released) return;
    Tweens::Stop(released);
    if (auto floating = released->Get<ZDCBathRoomBigBubble>()) floating->StartAnimation();
}

void ZDCBathRoomFrog::Describe(TypeBuilder<ZDCBathRoomFrog>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBathRoomFrog");
    type.Base<ZDInteractive>();
    type.Field("acFrog", &ZDCBathRoomFrog::acFrog);
    type.Field("bubble", &ZDCBathRoomFrog::bubble);
    type.Field("parent", &ZDCBathRoomFrog::parent);
    type.Field("mouth", &ZDCBathRoomFrog::mouth);
    type.Field("bigBubble", &ZDCBathRoomFrog::bigBubble);
    type.Field("color", &ZDCBathRoomFrog::color);
    type.Method("StartZigZag", &ZDCBathRoomFrog::StartZigZag);
}
template struct Registered<ZDCBathRoomFrog>;
