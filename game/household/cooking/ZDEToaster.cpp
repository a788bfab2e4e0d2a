#include "game/household/cooking/ZDEToaster.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDSprites.h"
#include "game/household/cooking/ZDEToast.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDEToaster::StartAnimation() {
    CancelCalls(&ZDEToaster::PlayAnimation);
    Kit::EachBelow<ZDEToast>(&Owner(), Inactive::Skip, [](ZDEToast& slice) { slice.SetLocked(true); });
    CallLater(&ZDEToaster::PlayAnimation, 5);
    OnStarted.Raise(this);
}

void ZDEToaster::CancelAnimation() {
    if (!Owner().Below<ZDEToast>()) CancelCalls(&ZDEToaster::PlayAnimation);
}

void ZDEToaster::PlayAnimation() {
    Kit::PlayState(Owner().Get<Animator>(), animName);
    Kit::PlaySoundAt(*this, toasterOn);
}

void ZDEToaster::ChangeStates() {
    Kit::EachBelow<ZDEToast>(&Owner(), Inactive::Skip, [](ZDEToast& slice) {
        slice.ChangeSprites();
        slice.SetLocked(false);
    });
}

void ZDEToaster::Describe(TypeBuilder<ZDEToaster>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEToaster");
    type.Base<ZDBehaviour>();
    type.Field("toasterOn", &ZDEToaster::toasterOn);
    type.Field("animName", &ZDEToaster::animName);
    type.Event("OnStarted", &ZDEToaster::OnStarted);
    type.Method("StartAnimation", &ZDEToaster::StartAnimation);
    type.Method("CancelAnimation", &ZDEToaster::CancelAnimation);
    type.Method("PlayAnimation", &ZDEToaster::PlayAnimation);
    type.Method("ChangeStates", &ZDEToaster::ChangeStates);
    type.Method("PlayOffSound", &ZDEToaster::PlayOffSound);
}
template struct Registered<ZDEToaster>;
