#include "game/behaviours/switches/ZDEToggleAnimation.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDEToggleAnimation::Start() {
    if (!Anim) Fill(Anim);
    if (Ref<ZDClickableObject> clk = Owner().Get<ZDClickableObject>())
        clk->OnPointerDown.Add(this, &ZDEToggleAnimation::HandlePointerClick);
    if (!closed) Kit::PlayState(Anim, AnimationName1);  // saves do not hold the animator's state
}

void ZDEToggleAnimation::HandlePointerClick(Object*, Vec2) {
    closed = !closed;
    Kit::PlaySound(closed ? sound2 : sound1);
    Kit::PlayState(Anim, closed ? AnimationName2 : AnimationName1);
}

void ZDEToggleAnimation::Describe(TypeBuilder<ZDEToggleAnimation>& type) {
    using Self = ZDEToggleAnimation;
    type.Name("Game", "Zandrel.Extensions.ZDEToggleAnimation");
    type.Base<ZDBehaviour>();
    type.Field("closed", &Self::closed);
    type.Field("Anim", &Self::Anim);
    type.Field("AnimationName1", &Self::AnimationName1);
    type.Field("AnimationName2", &Self::AnimationName2);
    type.Field("loopTheSound", &Self::loopTheSound);
    type.Field("sound1", &Self::sound1);
    type.Field("sound2", &Self::sound2);
}
template struct Registered<ZDEToggleAnimation>;
