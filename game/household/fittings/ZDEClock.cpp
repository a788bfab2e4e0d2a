#include "game/household/fittings/ZDEClock.h"
#include <algorithm>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"

static void PointHand(Transform* hand, float clockwise) {
    if (hand) hand->SetAngles({0, 0, -clockwise});
}

static void TurnHand(Transform* hand, float clockwise) {
    if (hand) PointHand(hand, clockwise - hand->Angles().z);
}

void ZDEClock::Start() {
    time = Date::Now() + static_cast<int64_t>(static_cast<double>(hourOffset) * Date::Hour);
    second = time.ToCalendar().second * 6;
    SetClock(0);
    StartTime();
}

void ZDEClock::SetClock(int minutes) {
    time = time + minutes * Date::Minute;
    Date::Calendar now = time.ToCalendar();
    PointHand(arm1, static_cast<float>(now.hour % 12 * 30 + startRot1) + static_cast<float>(now.minute) / 2);
    PointHand(arm2, static_cast<float>(now.minute * 6 + startRot2));
}

void ZDEClock::StartTime() {
    if (!updateTime) return;
    CallRepeatedly(&ZDEClock::SetClockMinute, 1, 1);
    if (!armSec) return;
    if (!linearSecond) return CallRepeatedly(&ZDEClock::SetSeconds, 1, 1);
    Tween sweep{
        .kind = TweenKind::RotateBy, .to = OnlyZ(-6), .time = 60, .ease = Ease::Linear, .loop = TweenLoop::Loop};
    Tweens::Start(&armSec->Owner(), sweep);
}

void ZDEClock::SetSeconds() {
    PointHand(armSec, static_cast<float>(second));
    second = (second + 6) % 360;
}

void ZDEClock::OnPointerDown(Object*, Vec2) {
    if (!isPlay && sound) TaggedRoutines::Run(*this, "spin", YMoveClock());
}

Routine ZDEClock::YMoveClock() {
    isPlay = true;
    CancelCalls();
    aud.Play(*this, sound);
    float steps = std::max(1.f, sound->Length() / 0.01f);
    for (int frames = Clock::Frames(sound->Length()); frames > 0; --frames) {
        TurnHand(arm1, 180 / steps);
        TurnHand(arm2, 2160 / steps);
        co_await NextFrame();
    }
    Date::Calendar before = time.ToCalendar();
    time = Date::Of(2017, 6, 21, (before.hour + 4) % 24, before.minute, 1);
    SetClock(0);
    StartTime();
    isPlay = false;
}

void ZDEClock::Describe(TypeBuilder<ZDEClock>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEClock");
    type.Base<ZDInteractive>();
    type.Field("arm1", &ZDEClock::arm1);
    type.Field("arm2", &ZDEClock::arm2);
    type.Field("armSec", &ZDEClock::armSec);
    type.Field("hourOffset", &ZDEClock::hourOffset);
    type.Field("startRot1", &ZDEClock::startRot1);
    type.Field("startRot2", &ZDEClock::startRot2);
    type.Field("startRot3", &ZDEClock::startRot3);
    type.Field("linearSecond", &ZDEClock::linearSecond);
    type.Field("updateTime", &ZDEClock::updateTime);
    type.Field("sound", &ZDEClock::sound);
    type.Method("SetClock", &ZDEClock::SetClock);
    type.Method("SetClockMinute", &ZDEClock::SetClockMinute);
    type.Method("SetSeconds", &ZDEClock::SetSeconds);
}
template struct Registered<ZDEClock>;
