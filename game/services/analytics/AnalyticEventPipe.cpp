#include "game/services/analytics/AnalyticEventPipe.h"
#include "engine/core/TypeBuilder.h"

void AnalyticEventPipe::Describe(TypeBuilder<AnalyticEventPipe>& type) {
    type.Name("Game", "AnalyticEventPipe");
    type.Base<Asset>();
    type.Method("InvokeSimpleEvent", &AnalyticEventPipe::InvokeSimpleEvent);
}
template struct Registered<AnalyticEventPipe>;
