#include "game/castle/study/ZDCVelmiraMagnets.h"
#include <algorithm>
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

void ZDCVelmiraMagnets::OnPointerUp(Object*, Vec2 position) { SlideTo(position); }

void ZDCVelmiraMagnets::OnPointerHold(Object*, Vec2 position) { SlideTo(position); }

void ZDCVelmiraMagnets::OnDisabled() { OnPointerUp(this, WorldPosition()); }

void ZDCVelmiraMagnets::SlideTo(Vec2 position) {
    if (!min || !max) return;  // when the room is destroyed, the corners may go first
    Vec3 low = min->WorldPosition(), high = max->WorldPosition();
    SetWorldPosition({position.x < low.x ? low.x : std::min(position.x, high.x),
                      position.y < low.y ? low.y : std::min(position.y, high.y)});
}

void ZDCVelmiraMagnets::Describe(TypeBuilder<ZDCVelmiraMagnets>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCVelmiraMagnets");
    type.Base<ZDInteractive>();
    type.Field("min", &ZDCVelmiraMagnets::min);
    type.Field("max", &ZDCVelmiraMagnets::max);
}
template struct Registered<ZDCVelmiraMagnets>;
