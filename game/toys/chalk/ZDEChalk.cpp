#include "game/toys/chalk/ZDEChalk.h"
#include <cmath>
#include <utility>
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
    if (FillFromCildren(click)) {
        click->OnPointerUp.Add(this, &ZDEChalk::HandleClick);
        click->OnPointerDrag.Add(this, &ZDEChalk::Carry);
    }
    oRot = Place().WorldAngles();
    oY = WorldPositionY();
    if (board->mainChalk.obj.Get() == this) board->Choose(chalk);
}

// It writes from where it comes on to the board, or the way up from the ledge would leave a line.
void ZDEChalk::Carry(Object* sender, Vec2 position) {
    if (!std::exchange(isCarried, true) && !board->isDrawing) board->Choose(chalk);
    if (!isWriting) {
        board->TakeInHand(*this);
        SetWorldPosition(position);
        if (!board->Covers(position)) return;
        board->Begin(chalk, sender, position);
        isWriting = true;
    }
    board->OnPointerDrag(sender, position);
}

void ZDEChalk::HandleClick(Object* sender, Vec2 position) {
    if (std::exchange(isCarried, false)) {
        if (!std::exchange(isWriting, false)) board->Begin(chalk, sender, position);
        return board->OnPointerUp(sender, position);  // it goes home
    }
    board->Choose(chalk);
    if (board->IsInUse(*this)) return;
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
    type.Field("glow", &ZDEChalk::glow);
}
template struct Registered<ZDEChalk>;
