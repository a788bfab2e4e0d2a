#include "game/saving/slots/savers/DailyState.h"
#include "engine/core/TypeBuilder.h"

void DailyState::Describe(TypeBuilder<DailyState>& type) {
    type.Name("Game", "DailyState");
    type.Field("CurrentDay", &DailyState::CurrentDay);
    type.Field("CurrentYearDay", &DailyState::CurrentYearDay);
}
template struct Registered<DailyState>;
