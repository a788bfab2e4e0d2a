#include "game/services/ads/drivers/AdShowWatch.h"
#include <algorithm>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"

AdShowWatch& AdShowWatch::Begin() {
    SceneObject& holder = SceneObject::Create("AdShowWatch");
    Scenes::Preserve(holder);
    auto& watch = holder.Add<AdShowWatch>();
    watch.showLimit = Clock::Now() + LongestShowSeconds;
    watch.OnFocus(true);
    return watch;
}

bool AdShowWatch::IsOverdue() const { return Clock::Reached(limit); }

void AdShowWatch::OnFocus(bool focused) {
    limit = focused ? std::min(showLimit, Clock::Now() + LongestSecondsInFocus) : showLimit;
}

void AdShowWatch::Describe(TypeBuilder<AdShowWatch>& type) {
    type.Name("Game", "AdShowWatch");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<AdShowWatch>;
