#include "game/behaviours/actions/RepeatableAction.h"
#include "engine/core/TypeBuilder.h"

void RepeatableAction::Enter() {
    if (!everyFrame.Get()) Finish();
    Act();
}

void RepeatableAction::Describe(TypeBuilder<RepeatableAction>& type) {
    type.Name("Game", "RepeatableAction");
    type.Base<InstantAction>();
    type.Field("everyFrame", &RepeatableAction::everyFrame);
}
template struct Registered<RepeatableAction>;
