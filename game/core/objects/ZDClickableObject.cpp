#include "game/core/objects/ZDClickableObject.h"
#include <algorithm>
#include <cmath>
#include "engine/animation/StateMachine.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"

namespace {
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

// A small child's finger slips in a press. On a phone that is further than it trembles, and no slide of the room yet.
bool HasSlidOff(int id) {
    constexpr float Slip = 5 / 25.4f;  // inches
    const Finger* finger = Fingers::Find(id);
    return finger && finger->hasMoved && (finger->position - finger->start).Length() > Slip * Device::Current().dpi;
}
}

void ZDClickableObject::Wake() { fsm = Owner().Get<StateMachine>(); }

// The finger forgets what leaves the scene, and nobody will tell of its lift.
void ZDClickableObject::OnDisabled() {
    if (Owner().IsActiveInHierarchy()) return;
    presses.clear();
    if (pointerHoldController) pointerHoldController->Stop();
}

Ref<Collider> ZDClickableObject::EventCollider() {
    if (!eventCollider) eventCollider = Owner().Get<Collider>();
    return eventCollider;
}

bool ZDClickableObject::IsTooLate() {
    Ref<Collider> own = EventCollider();
    return own && (own->IsLocked() || !own->IsEnabled());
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

// ---- fingers

std::vector<ZDClickableObject::Press>::iterator ZDClickableObject::PressOf(int finger) {
    return std::ranges::find(presses, finger, &Press::finger);
}

bool ZDClickableObject::IsDown() const { return std::ranges::count(presses, true, &Press::isDown) > 0; }

bool ZDClickableObject::IsHeard(int finger) {
    auto press = PressOf(finger);
    return press != presses.end() && press->isDown &&
           (takesEachFinger || press == std::ranges::find(presses, true, &Press::isDown));
}

void ZDClickableObject::PointerDown(Vec2 pos, int finger) {
    bool isSameTap = !takesEachFinger && std::ranges::any_of(presses, [](const Press& other) {
        return other.isDown && !Clock::Reached(other.time + Fingers::OneTap);
    });
    presses.push_back({finger, pos, Clock::Now(), isSameTap});
    if (!actAsBackground && !isSameTap) Begin(finger, pos);
}

// Whoever listens hears of one press at a time. A finger that rests there is let go for one that comes later, or taps
// beside a thumb would do nothing. But what landed before this one, or has waited for long enough, is of the same tap.
void ZDClickableObject::Begin(int finger, Vec2 pos) {
    bool isBesideAnother = !takesEachFinger && IsDown();
    auto own = PressOf(finger);
    std::rotate(presses.begin(), own, own + 1);
    const double sameTap = presses.front().time + Fingers::OneTap;
    for (Press& each : presses) each.isDown |= each.time < sameTap || Clock::Reached(each.time + delay);
    if (isBesideAnother) PressUp(pointerPosition);
    if (!presses.empty()) PressDown(pos);  // else that has hidden it
}

bool ZDClickableObject::PointerHold(Vec2 pos, int finger, int) {
    auto press = PressOf(finger);
    if (actAsBackground) {
        if (press == presses.end() || SlideIfMoved(finger)) return false;
        // One that moves may be about to slide the room. If it only slips, its press comes with the lift.
        if (!press->isDown && (Fingers::HasMoved(finger) || !Clock::Reached(press->time + delay))) return true;
        if (!press->isDown) {
            // Two hands that rest there may be about to slide the room. Their press comes with the first lift.
            bool isOfTwoHands = std::ranges::any_of(presses, [&](const Press& other) {
                return !other.isDown && std::abs(other.time - press->time) >= Fingers::OneTap;
            });
            if (IsTooLate()) presses.erase(press);
            else if (!isOfTwoHands) Begin(finger, pos);
            return true;
        }
    }
    if (!IsHeard(finger)) return true;
    if (auto voice = PointerHoldController()) {
        float way = (pointerPosition - pos).Length();
        voice->SetVolume(way > 0.001f ? std::min(10 * way, 1.f) * pointerHoldSoundvolume : 0);
    }
    pointerPosition = pos;
    OnPointerHold.Raise(this, pos);
    return true;
}

bool ZDClickableObject::SlideIfMoved(int finger) {
    if (!HasSlidOff(finger)) return false;
    bool wasDown = IsDown();
    std::erase_if(presses, [&](const Press& each) { return each.finger == finger; });
    if (wasDown && !IsDown()) PressUp(pointerPosition);
    return true;
}

void ZDClickableObject::PointerDrag(Vec2 pos, int finger, Vec2) {
    // Whoever pulls at it is heard, also beside one that came later and rests there.
    if (auto press = PressOf(finger);
        press != presses.end() && Fingers::HasMoved(finger) && !Fingers::HasMoved(presses.front().finger))
        std::rotate(presses.begin(), press, press + 1);
    if (!IsHeard(finger)) return;
    OnPointerDrag.Raise(this, pos);
    if (fsm) fsm->SendEvent("OnPointerDrag");
}

void ZDClickableObject::PointerUp(Vec2 pos, int finger) {
    if (actAsBackground && SlideIfMoved(finger)) return;  // it came all its way in this frame
    auto press = PressOf(finger);
    if (press == presses.end()) return;
    bool isMissed = !press->isDown && IsTooLate();
    if (!isMissed && !press->isDown) Begin(finger, press->place);  // a tap shorter than the delay
    std::erase_if(presses, [&](const Press& each) { return each.finger == finger; });
    if (!isMissed && (takesEachFinger || !IsDown())) PressUp(pos);
}

void ZDClickableObject::PressDown(Vec2 pos) {
    pointerPosition = pos;
    PlayAt(*this, pointerDownSound, pointerDownSoundvolume, pDownID);
    if (auto voice = PointerHoldController(); voice && !voice->IsPlaying()) {
        voice->Play();
        voice->SetVolume(1);
    }
    SimulatePointerDown(pos);
}

void ZDClickableObject::PressUp(Vec2 pos) {
    pointerPosition = pos;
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
