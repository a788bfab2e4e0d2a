#include "game/castle/study/ZDCVelmiraMagnets.h"
#include <algorithm>
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"

// The one that was touched last lies in front.
void ZDCVelmiraMagnets::OnPointerDown(Object*, Vec2) {
    const auto& board = Place().Parent()->Children();
    Place().SetIndex(static_cast<int>(board.size()) - 1);
    for (Transform* each : board)
        if (auto magnet = each->Owner().Get<ZDCVelmiraMagnets>())
            magnet->Clickable()->SetSortingOrder(each->Index() + 1);
}

void ZDCVelmiraMagnets::OnPointerUp(Object*, Vec2 position) {
    SlideTo(position);
    MoveAside();
}

void ZDCVelmiraMagnets::OnPointerHold(Object*, Vec2 position) { SlideTo(position); }

void ZDCVelmiraMagnets::OnDisabled() { SlideTo(WorldPosition()); }

void ZDCVelmiraMagnets::SlideTo(Vec2 position) {
    if (!min || !max) return;  // when the room is destroyed, the corners may go first
    Vec3 low = min->WorldPosition(), high = max->WorldPosition();
    SetWorldPosition({position.x < low.x ? low.x : std::min(position.x, high.x),
                      position.y < low.y ? low.y : std::min(position.y, high.y)});
}

bool ZDCVelmiraMagnets::IsNearAnother(float distance) const {
    return std::ranges::any_of(Place().Parent()->Children(), [&](Transform* each) {
        return each != &Place() && each->Owner().Get<ZDCVelmiraMagnets>() &&
               (Vec2(each->WorldPosition()) - WorldPosition()).Length() < distance;
    });
}

// Off the one that it covers, to the nearest spot on a spiral where both can be seen: three others leave room for that
// anywhere on the board.
void ZDCVelmiraMagnets::MoveAside() {
    constexpr float BothSeen = 0.65f, GoldenAngle = 2.4f;
    const Vec2 start = WorldPosition();
    for (float turn = 1; turn < 1000 && IsNearAnother(BothSeen); ++turn) {
        const Vec2 way{std::cos(GoldenAngle * turn), std::sin(GoldenAngle * turn)};
        SlideTo(start + way * (0.08f * std::sqrt(turn)));
    }
}

void ZDCVelmiraMagnets::Describe(TypeBuilder<ZDCVelmiraMagnets>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCVelmiraMagnets");
    type.Base<ZDInteractive>();
    type.Field("min", &ZDCVelmiraMagnets::min);
    type.Field("max", &ZDCVelmiraMagnets::max);
}
template struct Registered<ZDCVelmiraMagnets>;
