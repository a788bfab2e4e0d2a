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
    int64_t frame;                         // in which it takes over or did; nothing advances in it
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
    for (auto* list : {&running, &waiting})
        for (const Started& started : *list)
            if (!started.tween->HasEnded() && isMeant(*started.tween)) {
                if (list == &running) started.tween->End();
                else started.tween->Drop();
            }
}

void CallByName(SceneObject& object, const std::string& method, const Value& argument) {
    const int answers = argument.IsNothing() ? Send(object, method) : Send(object, method, {argument});
    if (answers == 0) Log::Warning("Nothing here answers to \"" + method + "\", the end of a tween.", &object);
}

void Report(const RunningTween& ended) {
    if (ended.animation) ended.animation->Complete(ended.entry);
    const Tween& tween = ended.tween;
    const Ref<SceneObject> target = tween.completeTarget.Id() != 0 ? tween.completeTarget : ended.object;
    if (!tween.onComplete.empty() && target) CallByName(*target, tween.onComplete, tween.completeArgument);
}

}

}
