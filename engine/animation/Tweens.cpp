#include "engine/animation/Tweens.h"
#include <memory>
#include <vector>
#include "engine/animation/RunningTween.h"
#include "engine/animation/TweenAnimation.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Send.h"

namespace engine {

namespace {

struct Started {
    int64_t frame;  // in which it takes over or did; nothing advances in it
    std::unique_ptr<RunningTween> tween;
};

// Both in the order of request. What ends stays in its place until nobody walks the list.
std::vector<Started> running, waiting;

void TakeOver(Started next) {
    const auto family = RunningTween::FamilyOf(next.tween->tween.kind);
    for (const Started& old : running) {
        if (old.tween->HasEnded() || old.tween->object != next.tween->object) continue;
        if (RunningTween::FamilyOf(old.tween->tween.kind) != family) continue;
        if (old.tween->tween == next.tween->tween) return;
        old.tween->End();
    }
    next.tween->Begin();
    running.push_back(std::move(next));
}

template <class F> void StopAllThat(F isMeant) {
    for (const auto* list : {&running, &waiting})
        for (const Started& started : *list)
            if (!started.tween->HasEnded() && isMeant(*started.tween)) started.tween->End();
}

void CallByName(SceneObject& object, const std::string& method, const std::vector<Value>& arguments = {}) {
    if (Send(object, method, arguments) == 0)
        Log::Warning("A tween calls \"" + method + "\", and nothing here has it.", &object);
}

void Report(const RunningTween& ended) {
    if (ended.animation) ended.animation->Complete(ended.entry);
    const Tween& tween = ended.tween;
    Log::Try([&] { tween.then.Run(); }, ended.object);
    const Ref<SceneObject> target = tween.completeTarget.Id() != 0 ? tween.completeTarget : ended.object;
    if (!tween.onComplete.empty() && target) CallByName(*target, tween.onComplete);
}

}

void Tweens::Start(SceneObject* object, const Tween& tween) { Start(object, tween, nullptr, 0); }

void Tweens::Start(SceneObject* object, const Tween& tween, TweenAnimation* animation, int entry) {
    if (!object) return;
    Started next{Clock::Frame(), std::make_unique<RunningTween>(object, tween, animation, entry)};
    if (tween.delay > 0) {
        next.frame += Clock::Frames(tween.delay);
        waiting.push_back(std::move(next));
    } else {
        TakeOver(std::move(next));
    }
}

void Tweens::Stop(SceneObject* object) {
    StopAllThat([&](const RunningTween& t) { return t.object == object; });
}
void Tweens::Stop(SceneObject* object, TweenKind kind) {
    const auto family = RunningTween::FamilyOf(kind);
    StopAllThat(
        [&](const RunningTween& t) { return t.object == object && RunningTween::FamilyOf(t.tween.kind) == family; });
}
void Tweens::Stop(SceneObject* object, std::string_view name) {
    StopAllThat([&](const RunningTween& t) { return t.object == object && t.tween.name == name; });
}
void Tweens::StopAll() {
    StopAllThat([](const RunningTween&) { return true; });
}

void Tweens::Advance() {
    const int64_t now = Clock::Frame();
    for (size_t i = 0, count = running.size(); i < count; ++i) {
        RunningTween& tween = *running[i].tween;
        if (tween.HasEnded() || running[i].frame == now) continue;
        const bool atEnd = tween.Step();
        Log::Try([&] { tween.tween.meanwhile.Run(tween.Reached()); }, tween.object);
        if (!tween.tween.onUpdate.empty()) CallByName(*tween.object, tween.tween.onUpdate, {tween.Reached()});
        if (atEnd && tween.object) Report(tween);
    }
    for (size_t i = 0, count = waiting.size(); i < count; ++i) {
        if (waiting[i].frame > now || waiting[i].tween->HasEnded()) continue;
        TakeOver({now, std::move(waiting[i].tween)});
    }
    std::erase_if(waiting, [](const Started& s) { return !s.tween || s.tween->HasEnded(); });
    std::erase_if(running, [](const Started& s) { return s.tween->HasEnded(); });
}

}
