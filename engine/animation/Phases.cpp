#include "engine/scene/frame/Phases.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tweens.h"

namespace engine {

void Phases::Animate() {
    Tweens::Advance();
    Animator::AdvanceAll();
}

}
