#include "engine/ui/layout/LayoutGroup.h"
#include <algorithm>
#include <ranges>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/layout/LayoutElement.h"

namespace engine {

static std::vector<Ref<LayoutGroup>> enabledGroups;

void LayoutGroup::OnEnabled() {
    laidOut = {};
    enabledGroups.emplace_back(this);
}

void LayoutGroup::OnDisabled() {
    std::erase_if(enabledGroups, [this](const Ref<LayoutGroup>& group) { return group.Id() == Id(); });
}

void LayoutGroup::LayOutAll() {
    for (int pass = 0; pass < 8; ++pass) {  // a group may give another one a new size
        bool hasChanged = false;
        for (size_t i = 0; i < enabledGroups.size(); ++i)
            if (Ref<LayoutGroup> group = enabledGroups[i]) hasChanged |= group->LayOut();
        if (!hasChanged) return;
    }
}

void LayoutGroup::RebuildNow(UIRectangle& top) {
    auto groups = top.Owner().AllBelow<LayoutGroup>();
    for (const Ref<LayoutGroup>& group : groups | std::views::reverse) {
        if (!group || !group->IsEnabled()) continue;
        group->laidOut = {};
        group->LayOut();
    }
}

static Vec2 PreferredSize(UIRectangle& child) {
    Vec2 size = child.OwnRect().Size();
    if (Ref<LayoutElement> wish = child.Owner().Get<LayoutElement>()) {
        if (wish->preferredWidth >= 0) size.x = wish->preferredWidth;
        if (wish->preferredHeight >= 0) size.y = wish->preferredHeight;
    }
    return size;
}

bool LayoutGroup::LayOut() {
    static std::vector<Ref<UIRectangle>> rectangles;  // both are kept for their memory
    static Arrangement now;
    rectangles.clear();
    now.children.clear();
    now.size = Owner().Get<UIRectangle>()->OwnRect().Size();
    now.spacing = spacing;
    now.cellSize = cellSize;
    now.columns = columns;
    now.padding = padding;
    now.kind = kind;
    now.corner = childAlignment;
    for (Transform* child : Place().Children()) {
        Ref<UIRectangle> rectangle = child->Owner().IsActive() ? child->Owner().Get<UIRectangle>() : nullptr;
        if (!rectangle) continue;
        rectangles.push_back(rectangle);
        now.children.push_back({rectangle->Id(), kind == LayoutKind::Grid ? cellSize : PreferredSize(*rectangle)});
    }
    if (now == laidOut) return false;
    laidOut = now;
    Arrange(std::vector(rectangles));  // whoever hears of a new size may lay out something else
    return true;
}

void LayoutGroup::Arrange(std::span<const Ref<UIRectangle>> rectangles) const {
    // A row is one line, a column has a line for each child.
    int count = static_cast<int>(rectangles.size());
    int inLine = kind == LayoutKind::Row ? std::max(count, 1) : kind == LayoutKind::Column ? 1 : std::max(columns, 1);
    const std::vector<Child> children = laidOut.children;
    auto widthOf = [&](int first) {
        float width = -spacing.x;
        for (int i = first; i < std::min(first + inLine, count); ++i) width += children[i].size.x + spacing.x;
        return width;
    };
    auto heightOf = [&](int first) {
        float height = 0;
        for (int i = first; i < std::min(first + inLine, count); ++i) height = std::max(height, children[i].size.y);
        return height;
    };
    bool fromRight = childAlignment == Corner::UpperRight || childAlignment == Corner::LowerRight;
    bool fromBelow = childAlignment == Corner::LowerLeft || childAlignment == Corner::LowerRight;
    Rect area = Owner().Get<UIRectangle>()->OwnRect();
    Rect inner{area.x + static_cast<float>(padding.left), area.y + static_cast<float>(padding.bottom),
               area.width - static_cast<float>(padding.left + padding.right),
               area.height - static_cast<float>(padding.top + padding.bottom)};

    float top = inner.Top();
    if (fromBelow) {
        top = inner.y - spacing.y;
        for (int first = 0; first < count; first += inLine) top += heightOf(first) + spacing.y;
    }
    for (int first = 0; first < count; first += inLine) {
        float left = fromRight ? inner.Right() - widthOf(first) : inner.x, height = heightOf(first);
        for (int i = first; i < std::min(first + inLine, count); ++i) {
            Vec2 size = children[i].size;
            float upper = fromBelow ? top - height + size.y : top;
            if (UIRectangle* child = rectangles[i]) {  // somebody may have heard of a new size and destroyed it
                child->SetSize(Axis::X, size.x);
                child->SetSize(Axis::Y, size.y);
                Vec2 pivot = child->Pivot();
                Transform& place = child->Place();
                place.SetPosition({left + size.x * pivot.x, upper - size.y * (1 - pivot.y), place.Position().z});
            }
            left += size.x + spacing.x;
        }
        top -= height + spacing.y;
    }
}

void LayoutGroup::Describe(TypeBuilder<LayoutGroup>& type) {
    type.Name("Engine", "LayoutGroup");
    type.Base<Component>();
    type.Requires<UIRectangle>();
    type.Field("kind", &LayoutGroup::kind);
    type.Field("padding", &LayoutGroup::padding);
    type.Field("spacing", &LayoutGroup::spacing);
    type.Field("childAlignment", &LayoutGroup::childAlignment);
    type.Field("cellSize", &LayoutGroup::cellSize);
    type.Field("columns", &LayoutGroup::columns);
}

static void Describe(TypeBuilder<Padding>& type) {
    type.Name("Engine", "Padding");
    type.Field("left", &Padding::left);
    type.Field("right", &Padding::right);
    type.Field("top", &Padding::top);
    type.Field("bottom", &Padding::bottom);
}

static void Describe(TypeBuilder<LayoutKind>& type) {
    type.Name("Engine", "LayoutKind");
    type.Choice("Row", LayoutKind::Row);
    type.Choice("Column", LayoutKind::Column);
    type.Choice("Grid", LayoutKind::Grid);
}

static void Describe(TypeBuilder<Corner>& type) {
    type.Name("Engine", "Corner");
    type.Choice("LowerLeft", Corner::LowerLeft);
    type.Choice("UpperLeft", Corner::UpperLeft);
    type.Choice("UpperRight", Corner::UpperRight);
    type.Choice("LowerRight", Corner::LowerRight);
}

}

template struct Registered<engine::LayoutGroup>;
template struct Registered<engine::Padding>;
template struct Registered<engine::LayoutKind>;
template struct Registered<engine::Corner>;
