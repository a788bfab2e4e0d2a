#include "game/behaviours/motion/ZDELineFollow.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/LineRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"
#include "game/core/sharing/ZDSharing.h"

void ZDELineFollow::Start() {
    ConnectLine();
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDELineFollow::ConnectLine);
    if (canRun) FollowLine(0);
}

void ZDELineFollow::ConnectLine() {
    for (const LineData& data : lineData) {
        Ref<LineRenderer> line = data.line.GetTarget<LineRenderer>();
        if (!line || !data.start.IsAssigned() || !data.end.IsAssigned()) continue;
        if (line->points.size() < 2) line->points.resize(2);
        line->points[0] = data.start.Target()->Place().WorldPosition();
        line->points[1] = data.end.Target()->Place().WorldPosition();
        if (order > 0) line->sortingOrder = order;
    }
}

void ZDELineFollow::FollowLine(float time) {
    canRun = true;
    TaggedRoutines::Run(*this, "followline", YFollow(time));
}

Routine ZDELineFollow::YFollow(float time) {
    for (double end = Clock::Now() + time; time > 0 ? !Clock::Reached(end) : canRun;) {
        ConnectLine();
        co_await NextFrame();
    }
    canRun = false;
}

void ZDELineFollow::StopFollow() {
    canRun = false;
    TaggedRoutines::Stop(*this, "followline");
}

void ZDELineFollow::LineData::Describe(TypeBuilder<LineData>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDELineFollow+LineData");
    type.Field("line", &LineData::line);
    type.Field("start", &LineData::start);
    type.Field("end", &LineData::end);
}
template struct Registered<ZDELineFollow::LineData>;

void ZDELineFollow::Describe(TypeBuilder<ZDELineFollow>& type) {
    using Self = ZDELineFollow;
    type.Name("Game", "Zandrel.Extensions.ZDELineFollow");
    type.Base<ZDBehaviour>();
    type.Field("lineData", &Self::lineData);
    type.Field("order", &Self::order);
    type.Field("canRun", &Self::canRun);
    type.Method("ConnectLine", &Self::ConnectLine);
    type.Method("FollowLine", &Self::FollowLine);
    type.Method("StopFollow", &Self::StopFollow);
}
template struct Registered<ZDELineFollow>;
