#include "game/toys/chalk/ZDEChalk.h"
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Blend.h"
#include "game/kit/Maths.h"

void ZDEChalk::Start() {
    chalk.obj = this;
    chalk.ogPos = LocalPosition3();
    FillFromCildren(sprite);
    if (FillFromCildren(click)) click->OnPointerUp.Add(this, &ZDEChalk::HandleClick);
    oRot = Place().WorldAngles();
    oY = WorldPositionY();
    if (board->mainChalk.obj.Get() == this) board->mainChalk = chalk;
}

void ZDEChalk::HandleClick(Object*, Vec2) {
    if (board->isDrawing) return;
    board->mainChalk = chalk;
    StopRoutines();
    StartRoutine(Animate());
}

// Each frame builds on the one before, so that it spins and rises faster and faster.
Routine ZDEChalk::Animate() {
    float step = 0;
    for (bool rising : {true, false})
        for (float t : Kit::Blend(0.15f)) {
            SetWorldRotation(WorldRotation() + 30 * std::sin(step));
            step += 2.5f * Clock::FrameTime;
            SetWorldPositionY(Kit::Mix(WorldPositionY(), rising ? WorldPositionY() + 0.15f : oY, t));
            co_await NextFrame();
        }
    SetWorldPositionY(oY);
    Place().SetWorldAngles(oRot);
}

void ZDEChalk::Describe(TypeBuilder<ZDEChalk>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEChalk");
    type.Base<ZDInteractive>();
    type.NeverSaved();
    type.Field("board", &ZDEChalk::board);
    type.Field("chalk", &ZDEChalk::chalk);
}
template struct Registered<ZDEChalk>;
