#include "engine/ui/LayoutGroup.h"
#include "engine/core/Rect.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/UIRectangle.h"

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

static Vec2 PreferredSize(UIRectangle& child) {
    Vec2 size = child.OwnRect().Size();
    if (Ref<LayoutElement> wish = child.Owner().Get<LayoutElement>()) {
        if (wish->preferredWidth >= 0) size.x = wish->preferredWidth;
        if (wish->preferredHeight >= 0) size.y = wish->preferredHeight;
    }
    return size;
}

bool LayoutGroup::LayOut() {
    Ref<UIRectangle> own = Owner().Get<UIRectangle>();
    static std::vector<Ref<UIRectangle>> rectangles;  // both are kept for their memory
    static Arrangement now;
    rectangles.clear();
    now.children.clear();
    now.size = own->OwnRect().Size(), now.spacing = spacing, now.padding = padding, now.kind = kind,
    now.corner = childAlignment;
    for (Transform* child : Place().Children()) {
        Ref<UIRectangle> rectangle = child->Owner().IsActive() ? child->Owner().Get<UIRectangle>() : nullptr;
        if (!rectangle) continue;
        rectangles.push_back(rectangle);
        now.children.push_back({rectangle->Id(), PreferredSize(*rectangle)});
    }
    if (now == laidOut) return false;
    laidOut = now;

    bool isRow = kind == LayoutKind::Row;
    float length = -(isRow ? spacing.x : spacing.y);  // of all of them, along the row or column
    for (const Child& child : now.children) length += isRow ? child.size.x + spacing.x : child.size.y + spacing.y;
    bool fromRight = childAlignment == Corner::UpperRight || childAlignment == Corner::LowerRight;
    bool fromBelow = childAlignment == Corner::LowerLeft || childAlignment == Corner::LowerRight;

    Rect area = own->OwnRect();
    Vec2 next{area.x + static_cast<float>(padding.left),
              area.Top() - static_cast<float>(padding.top)};  // an upper left corner
    if (isRow && fromRight) next.x = area.Right() - static_cast<float>(padding.right) - length;
    if (!isRow && fromBelow) next.y = area.y + static_cast<float>(padding.bottom) + length;
    for (size_t i = 0; i < rectangles.size(); ++i) {
        if (!rectangles[i]) continue;  // somebody heard of a new size and destroyed it
        UIRectangle& child = *rectangles[i];
        Vec2 size = now.children[i].size, corner = next;
        child.SetSize(Axis::X, size.x);
        child.SetSize(Axis::Y, size.y);
        if (!isRow && fromRight) corner.x = area.Right() - static_cast<float>(padding.right) - size.x;
        if (isRow && fromBelow) corner.y = area.y + static_cast<float>(padding.bottom) + size.y;
        Vec2 pivot = child.Pivot();
        child.Place().SetPosition(
            {corner.x + size.x * pivot.x, corner.y - size.y * (1 - pivot.y), child.Place().Position().z});
        if (isRow) next.x += size.x + spacing.x;
        else next.y -= size.y + spacing.y;
    }
    return true;
}

void LayoutGroup::Describe(TypeBuilder<LayoutGroup>& type) {
    type.Name("Engine", "LayoutGroup");
    type.Base<Component>();
    type.Requires<UIRectangle>();
    type.Field("kind", &LayoutGroup::kind);
    type.Field("padding", &LayoutGroup::padding);
    type.Field("spacing", &LayoutGroup::spacing);
    type.Field("childAlignment", &LayoutGroup::childAlignment);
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
