#include "game/toys/playthings/ZDEBird.h"
#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Objects.h"

void ZDEBird::OnPressed(Object*, Vec2) {
    CancelCalls(&ZDEBird::StopAnimation);
    CallLater(&ZDEBird::StopAnimation, 3);
    Kit::PlayState(Owner().Below<Animator>(), loopAnim);
}

void ZDEBird::StopAnimation() { Kit::PlayState(Owner().Below<Animator>(), defaultAnim); }

void ZDEBird::Describe(TypeBuilder<ZDEBird>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBird");
    type.Base<ZDInteractive>();
    type.Field("loopAnim", &ZDEBird::loopAnim);
    type.Field("defaultAnim", &ZDEBird::defaultAnim);
    type.Method("StopAnimation", &ZDEBird::StopAnimation);
}
template struct Registered<ZDEBird>;
