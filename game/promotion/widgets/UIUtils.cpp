#include "game/promotion/widgets/UIUtils.h"
#include <ranges>
#include <stdexcept>
#include "engine/ui/UIRectangle.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/core/utilities/RectTransformExtension.h"

namespace {
void FitAroundChildren(LayoutGroup& group, bool width, bool height) {
    const Padding& padding = group.padding;
    UIUtils::UpdateSize(Cast::RT(&group), static_cast<float>(padding.left + padding.right),
                        static_cast<float>(padding.top + padding.bottom), width, height);
}
}

void UIUtils::UpdateSize(UIRectangle* rect, float bonusWidth, float bonusHeight, bool width, bool height) {
    if (!rect) throw std::invalid_argument("rect");
    LayoutGroup::RebuildNow(*rect);
    std::vector<Vec2> corners;  // in the rectangle's own units, whatever scales it and its canvas
    for (const Transform* child : rect->Place().Children())
        if (Ref<UIRectangle> area = Cast::RT(child); area && child->Owner().IsActive())
            for (Vec3 corner : area->WorldCorners()) corners.push_back(rect->Place().ToLocal(corner));
    auto extent = [&](float Vec2::*axis, float bonus) {
        if (corners.empty()) return 0.f;
        auto [low, high] = std::ranges::minmax(corners, {}, axis);
        return high.*axis - low.*axis + bonus;
    };
    if (width) rect->SetSize(Axis::X, extent(&Vec2::x, bonusWidth));
    if (height) rect->SetSize(Axis::Y, extent(&Vec2::y, bonusHeight));
}

void UIUtils::UpdateLayoutOnce(LayoutGroup* layoutGroup, bool width, bool height) {
    if (!layoutGroup) throw std::invalid_argument("layoutGroup");
    layoutGroup->SetEnabled(true);
    FitAroundChildren(*layoutGroup, width, height);
    layoutGroup->SetEnabled(false);
}

void UIUtils::UpdateNestedLayoutOnce(UIRectangle* rect, bool width, bool height) {
    if (!rect) throw std::invalid_argument("rect");
    auto groups = rect->Owner().AllBelow<LayoutGroup>();
    std::ranges::reverse(groups);
    for (const Ref<LayoutGroup>& group : groups) group->SetEnabled(true);
    for (const Ref<LayoutGroup>& group : groups) FitAroundChildren(*group, width, height);
    for (const Ref<LayoutGroup>& group : groups) group->SetEnabled(false);
}
