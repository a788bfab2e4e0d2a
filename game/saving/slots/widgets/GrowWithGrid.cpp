#include "game/saving/slots/widgets/GrowWithGrid.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/layout/LayoutGroup.h"

void GrowWithGrid::LateUpdate() {
    const LayoutGroup& grid = *Owner().Get<LayoutGroup>();
    auto cells = std::ranges::count_if(Place().Children(), [](Transform* cell) { return cell->Owner().IsActive(); });
    auto rows = static_cast<float>((cells + grid.columns - 1) / grid.columns);
    float height = rows * (grid.cellSize.y + grid.spacing.y) - grid.spacing.y +
                   static_cast<float>(grid.padding.top + grid.padding.bottom);

    UIRectangle& own = *Owner().Get<UIRectangle>();
    if (own.SizeDelta().y == height) return;
    own.SetSize(Axis::Y, height);
    own.SetAnchoredPosition({0, 0});  // a list that has shrunk may have been scrolled past its new end
    if (_frame) _frame->SetSize(Axis::Y, std::min(height + _frameMargin, _frameLimit));
}

void GrowWithGrid::Describe(TypeBuilder<GrowWithGrid>& type) {
    type.Name("Game", "SaveSystem.UI.GrowWithGrid");
    type.Base<Component>();
    type.Requires<UIRectangle, LayoutGroup>();
    type.Field("_frame", &GrowWithGrid::_frame);
    type.Field("_frameMargin", &GrowWithGrid::_frameMargin);
    type.Field("_frameLimit", &GrowWithGrid::_frameLimit);
}
template struct Registered<GrowWithGrid>;
