#include "game/behaviours/doors/ZDEDoor.h"
#include <utility>
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

static const AnimatorName<ZDEDoor> DoorOpens("open1"), DoorCloses("close1");

Ref<Animator> ZDEDoor::Anim() {
    if (!door1 && !door2 && !_anim) Fill(_anim);
    return _anim;
}

Ref<ZDClickableObject> ZDEDoor::Click() {
    if (!door1 && !door2 && !_cl) Fill(_cl);
    return _cl;
}

float ZDEDoor::CloseTime() { return Anim() ? _anim->StateLength() : 0; }

void ZDEDoor::Start() {
    if (door1 && door2) return StartPair();
    if (Click()) _cl->OnPointerUp.Add(this, &ZDEDoor::HandleClick);
    open ? Open(false) : Close(false);
}

void ZDEDoor::StartPair() {
    if (door1->Click()) door1->Click()->OnPointerUp.Add(this, &ZDEDoor::HandleDoor1);
    if (door2->Click()) door2->Click()->OnPointerUp.Add(this, &ZDEDoor::HandleDoor2);
    if (std::exchange(leavesAreSet, true)) return;
    for (ZDEDoor* leaf : {door1.Get(), door2.Get()}) open ? leaf->Open(false) : leaf->Close(false);
}

void ZDEDoor::Open(bool sound) {
    open = true;
    Kit::PlayState(Anim(), DoorOpens);
    if (sound) OpenSound();
}

void ZDEDoor::Close(bool sound) {
    open = false;
    Kit::PlayState(Anim(), DoorCloses);
    if (sound) CloseSound();
}

void ZDEDoor::OpenSound() { Kit::PlaySound(openSound); }
void ZDEDoor::CloseSound() { Kit::PlaySound(closeSound); }
void ZDEDoor::ClickSound() { Kit::PlaySound(clickSound); }

bool ZDEDoor::IsPlaying(const Animator* animator) {
    return animator && animator->StateLength() > animator->NormalizedTime();
}

void ZDEDoor::NextState() {
    if (IsPlaying(Anim())) return;
    if (open) {
        curClick = 0;
        Close(true);
        return onClosing.Raise(this);
    }
    ClickSound();
    curClick = Kit::Limited(curClick, clickNum) + 1;
    if (curClick < clickNum) return;
    curClick = 0;
    Open(true);
    onOpening.Raise(this);
}

void ZDEDoor::HandleClick(Object*, Vec2 position) {
    if (isControlled || isPassingOn) return;
    isPassingOn = true;
    if (openWhenThis) Log::Try([&] { openWhenThis->HandleClick(nullptr, position); }, this);
    isPassingOn = false;
    NextState();
}

void ZDEDoor::HandleDoor1(Object*, Vec2) {
    if (door1) door1->NextState();
    if (door2 && doubleOpen) door2->NextState();
}

void ZDEDoor::HandleDoor2(Object*, Vec2) {
    if (door1 && doubleOpen) door1->NextState();
    if (door2) door2->NextState();
}

void ZDEDoor::ResetCollider() {
    Ref<BoxCollider> box = Owner().Get<BoxCollider>();
    int entry = open ? 1 : 0;
    if (!box || !Kit::Has(size, entry) || !Kit::Has(offset, entry)) return;
    box->SetOffset(Kit::At(offset, entry));
    box->SetSize(Kit::At(size, entry));
}

void ZDEDoor::Describe(TypeBuilder<ZDEDoor>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDoor");
    type.Base<ZDBehaviour>();
    type.Event("onOpening", &ZDEDoor::onOpening);
    type.Event("onClosing", &ZDEDoor::onClosing);
    type.Field("size", &ZDEDoor::size);
    type.Field("offset", &ZDEDoor::offset);
    type.Field("isControlled", &ZDEDoor::isControlled);
    type.Field("doubleOpen", &ZDEDoor::doubleOpen);
    type.Field("door1", &ZDEDoor::door1);
    type.Field("door2", &ZDEDoor::door2);
    type.Field("openWhenThis", &ZDEDoor::openWhenThis);
    type.Field("clickSound", &ZDEDoor::clickSound);
    type.Field("openSound", &ZDEDoor::openSound);
    type.Field("closeSound", &ZDEDoor::closeSound);
    type.Field("clickNum", &ZDEDoor::clickNum);
    type.Field("curClick", &ZDEDoor::curClick);
    type.Field("open", &ZDEDoor::open);
    type.Field("leavesAreSet", &ZDEDoor::leavesAreSet);
    type.Method("Open", &ZDEDoor::Open);
    type.Method("Close", &ZDEDoor::Close);
    type.Method("OpenSound", &ZDEDoor::OpenSound);
    type.Method("CloseSound", &ZDEDoor::CloseSound);
    type.Method("ClickSound", &ZDEDoor::ClickSound);
    type.Method("NextState", &ZDEDoor::NextState);
    type.Method("ResetCollider", &ZDEDoor::ResetCollider);
}
template struct Registered<ZDEDoor>;
