#include "game/core/objects/ZDClickableObject.h"
#include <algorithm>
#include "engine/animation/StateMachine.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"

namespace {
constexpr float SlideLength = 0.01f;  // a finger that moved further than this slides the room

// What `delta` says when it is no measured movement.
constexpr Vec2 NotMeasured{};
constexpr Vec2 CountsAsSlide{SlideLength, SlideLength};
constexpr Vec2 PressesNow{1, 1};  // anything but `NotMeasured`: `PointerDown` waits no longer

// Plays the clip where the object is, unless its last start can still be heard.
void PlayAt(const ZDBehaviour& object, AudioClip* clip, float volume, int& playID) {
    Ref<ZDSoundManager> sounds = ZDSoundManager::Instance();
    if (!clip || !sounds || sounds->IsControllerWithIDPlaying(clip, playID)) return;
    Ref<ZDAudioController> voice = sounds->Get(clip, volume);
    if (!voice) return;
    voice->Set3D();
    voice->Place().SetWorldPosition({object.WorldPosition(), ZDCameraBounds::Instance()->WorldPositionZ()});
    voice->Play();
    playID = voice->PlayID();
}
}

void ZDClickableObject::Wake() { fsm = Owner().Get<StateMachine>(); }

// The finger forgets what leaves the scene, and nobody will tell of its lift.
void ZDClickableObject::OnDisabled() {
    if (Owner().IsActiveInHierarchy()) return;
    delta = NotMeasured;
    started = false;
    if (pointerHoldController) pointerHoldController->Stop();
}

Ref<Collider> ZDClickableObject::EventCollider() {
    if (!eventCollider) eventCollider = Owner().Get<Collider>();
    return eventCollider;
}

bool ZDClickableObject::IsTooLate() {
    Ref<Collider> own = EventCollider();
    return own && own->IsLocked();
}

Ref<Body> ZDClickableObject::RigidbodyClickable() {
    if (!rigidbodyClickable) rigidbodyClickable = Owner().Get<Body>();
    return rigidbodyClickable;
}

Ref<ZDAudioController> ZDClickableObject::PointerHoldController() {
    if (pointerHoldController || !pointerHoldSound) return pointerHoldController;
    if (auto sounds = ZDSoundManager::Instance())
        pointerHoldController = sounds->ReserveVoice(pointerHoldSound, Place());
    if (pointerHoldController) {
        pointerHoldController->SetLockZToCamera(true);
        pointerHoldController->Set3D();
        pointerHoldController->SetLoop(true);
    }
    return pointerHoldController;
}

void ZDClickableObject::PointerDown(Vec2 pos) {
    if (actAsBackground && Dot(delta, delta) < 1e-10f) {
        lastPosition = startPos = pos;
        lastTime = Clock::Now() + delay;
        return;
    }
    pointerPosition = pos;
    started = true;
    PlayAt(*this, pointerDownSound, pointerDownSoundvolume, pDownID);
    if (auto voice = PointerHoldController(); voice && !voice->IsPlaying()) {
        voice->Play();
        voice->SetVolume(1);
    }
    SimulatePointerDown(pos);
}

bool ZDClickableObject::PointerHold(Vec2 pos, int) {
    if (actAsBackground) {
        if (!Clock::Reached(lastTime)) return true;
        if (delta == NotMeasured) delta = lastPosition - pos;
        if (delta == NotMeasured || (!started && IsTooLate())) delta = CountsAsSlide;
        if (delta.Length() > SlideLength) return false;
        if (!started) {
            PointerDown(pos);
            return true;
        }
    }
    if (auto voice = PointerHoldController()) {
        float way = (pointerPosition - pos).Length();
        voice->SetVolume(way > 0.001f ? std::min(10 * way, 1.f) * pointerHoldSoundvolume : 0);
    }
    pointerPosition = pos;
    OnPointerHold.Raise(this, pos);
    return true;
}

void ZDClickableObject::PointerDrag(Vec2 pos, Vec2 movement) {
    if (actAsBackground && (!Clock::Reached(lastTime) || movement.Length() > SlideLength)) return;
    OnPointerDrag.Raise(this, pos);
    if (fsm) fsm->SendEvent("OnPointerDrag");
}

void ZDClickableObject::PointerUp(Vec2 pos) {
    if (actAsBackground) {
        // Held for longer it was measured, unless a second finger has rested on it, too, and is lifted already.
        bool isOfTwo = delta == NotMeasured && Clock::Reached(lastTime + Clock::FrameTime);
        if (delta.Length() > SlideLength || (!started && (isOfTwo || IsTooLate()))) {
            delta = NotMeasured;
            started = false;  // by a second finger
            return;
        }
        if (!started) {  // a tap shorter than the delay
            delta = PressesNow;
            PointerDown(startPos);
        }
        delta = NotMeasured;
    }
    pointerPosition = pos;
    started = false;
    PlayAt(*this, pointerUpSound, pointerUpSoundvolume, pUpID);
    if (auto voice = PointerHoldController(); voice && voice->IsPlaying()) voice->Stop();
    SimulatePointerUp(pos);
}

void ZDClickableObject::SimulatePointerDown(Vec2 pos) {
    OnPointerDown.Raise(this, pos);
    if (fsm) fsm->SendEvent("OnPointerDown");
}

void ZDClickableObject::SimulatePointerUp(Vec2 pos) {
    OnPointerUp.Raise(this, pos);
    if (fsm) fsm->SendEvent("OnPointerUp");
}

void ZDClickableObject::Describe(TypeBuilder<ZDClickableObject>& type) {
    type.Name("Game", "Zandrel.Core.ZDClickableObject");
    type.Base<IRequireOrderAndLayerUpdate, IInput>();
    type.Event("OnPointerDown", &ZDClickableObject::OnPointerDown);
    type.Event("OnPointerUp", &ZDClickableObject::OnPointerUp);
    type.Event("OnPointerHold", &ZDClickableObject::OnPointerHold);
    type.Event("OnPointerDrag", &ZDClickableObject::OnPointerDrag);
    type.Field("pointerDownSound", &ZDClickableObject::pointerDownSound);
    type.Field("pointerDownSoundvolume", &ZDClickableObject::pointerDownSoundvolume);
    type.Field("pointerUpSound", &ZDClickableObject::pointerUpSound);
    type.Field("pointerUpSoundvolume", &ZDClickableObject::pointerUpSoundvolume);
    type.Field("pointerHoldSound", &ZDClickableObject::pointerHoldSound);
    type.Field("pointerHoldSoundvolume", &ZDClickableObject::pointerHoldSoundvolume);
    type.Field("actAsBackground", &ZDClickableObject::actAsBackground);
    type.Field("pointerPosition", &ZDClickableObject::pointerPosition);
    type.Method("SimulatePointerDown", &ZDClickableObject::SimulatePointerDown);
}
template struct Registered<ZDClickableObject>;
