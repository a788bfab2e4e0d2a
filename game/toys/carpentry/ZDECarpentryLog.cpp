#include "game/toys/carpentry/ZDECarpentryLog.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

void ZDECarpentryLog::Wake() {
    ZDInteractive::Wake();
    sr = Owner().Below<SpriteRenderer>(Inactive::Include);
}

bool ZDECarpentryLog::CanBeWorked(ZDECarpentry::Tools tool) const {
    auto needsTool = [&](const Combinations& recipe) { return recipe.tool1 == tool || recipe.tool2 == tool; };
    return canBeWorked && std::ranges::any_of(combinations, needsTool);
}

void ZDECarpentryLog::WorkingOnTheLog(ZDECarpentry::Tools tool) {
    if (!canBeWorked) return;  // a second finger's tool has just finished the toy
    sr->sprite = treatedSprite;
    WorkingWith(tool);
    CombinationFound();
}

void ZDECarpentryLog::WorkingWith(ZDECarpentry::Tools tool) {
    for (Combinations& recipe : combinations) {
        recipe.hasBeenWorkedTool1 |= recipe.tool1 == tool;
        recipe.hasBeenWorkedTool2 |= recipe.tool2 == tool;
    }
}

void ZDECarpentryLog::CombinationFound() {
    for (const Combinations& recipe : combinations)
        if (recipe.hasBeenWorkedTool1 && recipe.hasBeenWorkedTool2) {
            canBeWorked = false;
            sr->sprite = recipe.result;
            return;
        }
}

void ZDECarpentryLog::ResetLog() {
    for (Combinations& recipe : combinations) recipe.hasBeenWorkedTool1 = recipe.hasBeenWorkedTool2 = false;
    canBeWorked = true;
    if (sr) sr->sprite = normalSprite;
}

void ZDECarpentryLog::OnOverSocketRecieve(Object*, ZDSocket*) { ShowIfRaw(inSocketSprite); }
void ZDECarpentryLog::OnRemovedFromSocket(Object*, ZDSocket*) { ShowIfRaw(normalSprite); }

void ZDECarpentryLog::ShowIfRaw(Sprite* sprite) {
    if (canBeWorked && sr->sprite != treatedSprite) sr->sprite = sprite;
}

void ZDECarpentryLog::Combinations::Describe(TypeBuilder<Combinations>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECarpentryLog+Combinations");
    type.Field("tool1", &Combinations::tool1);
    type.Field("hasBeenWorkedTool1", &Combinations::hasBeenWorkedTool1);
    type.Field("tool2", &Combinations::tool2);
    type.Field("hasBeenWorkedTool2", &Combinations::hasBeenWorkedTool2);
    type.Field("result", &Combinations::result);
}
template struct Registered<ZDECarpentryLog::Combinations>;

void ZDECarpentryLog::Describe(TypeBuilder<ZDECarpentryLog>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECarpentryLog");
    type.Base<ZDInteractive>();
    type.Field("normalSprite", &ZDECarpentryLog::normalSprite);
    type.Field("inSocketSprite", &ZDECarpentryLog::inSocketSprite);
    type.Field("treatedSprite", &ZDECarpentryLog::treatedSprite);
    type.Field("combinations", &ZDECarpentryLog::combinations);
    type.Field("canBeWorked", &ZDECarpentryLog::canBeWorked);
    type.Method("ResetLog", &ZDECarpentryLog::ResetLog);
}
template struct Registered<ZDECarpentryLog>;
