#include "engine/animation/TweenAnimation.h"
#include "engine/animation/Tweens.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void TweenAnimation::Play() {
    for (size_t i = 0; i < entries.size(); ++i)
        Tweens::Start(entries[i].target, entries[i].tween, this, static_cast<int>(i));
}

void TweenAnimation::Complete(int entry) {
    if (static_cast<size_t>(entry) >= entries.size()) return;
    Log::Try([&] { entries[static_cast<size_t>(entry)].OnCompleted.Raise(); }, this);
}

void Describe(TypeBuilder<TweenKind>& type) {
    type.Name("Engine", "TweenKind");
    type.Choice("MoveTo", TweenKind::MoveTo);
    type.Choice("MoveBy", TweenKind::MoveBy);
    type.Choice("RotateTo", TweenKind::RotateTo);
    type.Choice("RotateBy", TweenKind::RotateBy);
    type.Choice("PunchRotation", TweenKind::PunchRotation);
    type.Choice("ShakeRotation", TweenKind::ShakeRotation);
    type.Choice("ScaleTo", TweenKind::ScaleTo);
    type.Choice("ScaleFrom", TweenKind::ScaleFrom);
    type.Choice("PunchScale", TweenKind::PunchScale);
    type.Choice("ShakeScale", TweenKind::ShakeScale);
    type.Choice("AnchorTo", TweenKind::AnchorTo);
    type.Choice("FadeTo", TweenKind::FadeTo);
    type.Choice("Value", TweenKind::Value);
}

void Describe(TypeBuilder<TweenLoop>& type) {
    type.Name("Engine", "TweenLoop");
    type.Choice("None", TweenLoop::None);
    type.Choice("Loop", TweenLoop::Loop);
    type.Choice("PingPong", TweenLoop::PingPong);
}

void Describe(TypeBuilder<TweenTarget>& type) {
    type.Name("Engine", "TweenTarget");
    type.Field("value", &TweenTarget::value);
    type.Field("x", &TweenTarget::x);
    type.Field("y", &TweenTarget::y);
    type.Field("z", &TweenTarget::z);
    type.Field("points", &TweenTarget::points);
}

void Describe(TypeBuilder<TweenEase>& type) {
    type.Name("Engine", "TweenEase");
    type.Field("ease", &TweenEase::ease);
    type.Field("curve", &TweenEase::curve);
}

void Describe(TypeBuilder<Tween>& type) {  // without the calls of code, which no file can hold
    type.Name("Engine", "Tween");
    type.Field("kind", &Tween::kind);
    type.Field("to", &Tween::to);
    type.Field("time", &Tween::time);
    type.Field("speed", &Tween::speed);
    type.Field("delay", &Tween::delay);
    type.Field("ease", &Tween::ease);
    type.Field("loop", &Tween::loop);
    type.Field("local", &Tween::local);
    type.Field("ownAxes", &Tween::ownAxes);
    type.Field("waves", &Tween::waves);
    type.Field("elasticity", &Tween::elasticity);
    type.Field("name", &Tween::name);
    type.Field("onUpdate", &Tween::onUpdate);
    type.Field("onComplete", &Tween::onComplete);
    type.Field("completeTarget", &Tween::completeTarget);
}

void Describe(TypeBuilder<TweenEntry>& type) {
    type.Name("Engine", "TweenEntry");
    type.Field("target", &TweenEntry::target);
    type.Field("tween", &TweenEntry::tween);
    type.Event("OnCompleted", &TweenEntry::OnCompleted);
}

void TweenAnimation::Describe(TypeBuilder<TweenAnimation>& type) {
    type.Name("Engine", "TweenAnimation");
    type.Base<Component>();
    type.Field("entries", &TweenAnimation::entries);
    type.Method("Play", &TweenAnimation::Play);
}

}

template struct Registered<engine::TweenKind>;
template struct Registered<engine::TweenLoop>;
template struct Registered<engine::TweenTarget>;
template struct Registered<engine::TweenEase>;
template struct Registered<engine::Tween>;
template struct Registered<engine::TweenEntry>;
template struct Registered<engine::TweenAnimation>;
