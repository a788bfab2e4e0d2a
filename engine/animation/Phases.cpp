#include "engine/scene/Phases.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tweens.h"
#include "engine/core/Log.h"

namespace engine {

void Phases::Animate() {
    Tweens::Advance();
    auto& animators = Animator::active;
    std::erase(animators, Ref<Animator>());
    for (size_t i = 0; i < animators.size(); ++i)      // a clip's event may wake another one
        if (Ref<Animator> animator = animators[i]) Log::Try([&] { animator->Advance(); }, animator);
}

}
