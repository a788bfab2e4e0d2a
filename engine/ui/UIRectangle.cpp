#include "engine/ui/UIRectangle.h"
#include <vector>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"

namespace engine {

static Vec2 Times(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }

Rect UIRectangle::ParentRect() const {
    Transform* parent = Place().Parent();
    Ref<UIRectangle> rectangle = parent ? parent->Owner().Get<UIRectangle>() : nullptr;
    return rectangle ? rectangle->OwnRect() : Rect{};
}

Vec2 UIRectangle::Size() const { return Times(ParentRect().Size(), anchorMax - anchorMin) + sizeDelta; }

Rect UIRectangle::OwnRect() const {
    Vec2 size = Size();
    return {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y};
}

Vec2 UIRectangle::AnchorPoint() const {
    Rect parent = ParentRect();
    return Vec2{parent.x, parent.y} + Times(parent.Size(), anchorMin + Times(anchorMax - anchorMin, pivot));
}

Vec2 UIRectangle::LocalXY() const { return AnchorPoint() + anchoredPosition; }

void UIRectangle::Moved(Vec2 localXY) {
    Vec2 now = LocalXY(), point = AnchorPoint();
    if (localXY.x != now.x) anchoredPosition.x = localXY.x - point.x;  // a value it has already must not drift
    if (localXY.y != now.y) anchoredPosition.y = localXY.y - point.y;
}

void UIRectangle::ParentChanged() {
    Changed();
    if (Owner().InScene()) OnParentChanged.Raise();
}

template <class T> void UIRectangle::Write(T& field, T value) {
    if (field == value) return;
    field = value;
    Changed();
}

void UIRectangle::SetAnchorMin(Vec2 value) { Write(anchorMin, value); }
void UIRectangle::SetAnchorMax(Vec2 value) { Write(anchorMax, value); }
void UIRectangle::SetPivot(Vec2 value) { Write(pivot, value); }
void UIRectangle::SetAnchoredPosition(Vec2 value) { Write(anchoredPosition, value); }
void UIRectangle::SetSizeDelta(Vec2 value) { Write(sizeDelta, value); }

Vec2 UIRectangle::OffsetMin() const { return anchoredPosition - Times(sizeDelta, pivot); }
Vec2 UIRectangle::OffsetMax() const { return anchoredPosition + Times(sizeDelta, Vec2{1, 1} - pivot); }

void UIRectangle::SetOffsetMin(Vec2 value) {
    Vec2 way = value - OffsetMin();
    if (way == Vec2{}) return;
    anchoredPosition += Times(way, Vec2{1, 1} - pivot);
    sizeDelta -= way;
    Changed();
}

void UIRectangle::SetOffsetMax(Vec2 value) {
    Vec2 way = value - OffsetMax();
    if (way == Vec2{}) return;
    anchoredPosition += Times(way, pivot);
    sizeDelta += way;
    Changed();
}

void UIRectangle::SetSize(Axis axis, float size) {
    Vec2 delta = Vec2{size, size} - Times(ParentRect().Size(), anchorMax - anchorMin);
    SetSizeDelta(axis == Axis::X ? Vec2{delta.x, sizeDelta.y} : Vec2{sizeDelta.x, delta.y});
}

void UIRectangle::Changed() {
    Place().MarkChanged();
    std::vector<Ref<UIRectangle>> resized;
    FindResized(resized);
    for (const Ref<UIRectangle>& rectangle : resized)
        if (rectangle && rectangle->Owner().InScene()) rectangle->OnResized.Raise();
}

void UIRectangle::FindResized(std::vector<Ref<UIRectangle>>& resized) {
    Vec2 size = Size();
    if (size == toldSize) return;
    toldSize = size;
    resized.emplace_back(this);
    for (Transform* child : Place().Children())
        if (UIRectangle* rectangle = child->Owner().Get<UIRectangle>()) rectangle->FindResized(resized);
}

std::array<Vec3, 4> UIRectangle::WorldCorners() const {
    Rect own = OwnRect();
    const Transform& place = Place();
    return {place.ToWorld({own.x, own.y, 0}), place.ToWorld({own.x, own.Top(), 0}),
            place.ToWorld({own.Right(), own.Top(), 0}), place.ToWorld({own.Right(), own.y, 0})};
}

bool UIRectangle::ToLocal(Vec2 screen, Vec2& local) const {
    const Transform& place = Place();
    Vec3 scale = place.WorldScale();
    if (scale.x == 0 || scale.y == 0) return false;
    Vec3 point = place.ToLocal({Canvas::ToWorld(Owner(), screen), place.WorldPosition().z});
    local = {point.x, point.y};
    return true;
}

void UIRectangle::Describe(TypeBuilder<UIRectangle>& type) {
    type.Name("Engine", "UIRectangle");
    type.Base<Component>();
    type.Property("anchorMin", &UIRectangle::AnchorMin, &UIRectangle::SetAnchorMin);
    type.Property("anchorMax", &UIRectangle::AnchorMax, &UIRectangle::SetAnchorMax);
    type.Property("pivot", &UIRectangle::Pivot, &UIRectangle::SetPivot);
    type.Property("anchoredPosition", &UIRectangle::AnchoredPosition, &UIRectangle::SetAnchoredPosition);
    type.Property("sizeDelta", &UIRectangle::SizeDelta, &UIRectangle::SetSizeDelta);
    type.Property("offsetMin", &UIRectangle::OffsetMin, &UIRectangle::SetOffsetMin);
    type.Property("offsetMax", &UIRectangle::OffsetMax, &UIRectangle::SetOffsetMax);
    type.Event("OnResized", &UIRectangle::OnResized);
    type.Event("OnParentChanged", &UIRectangle::OnParentChanged);
}

}

template struct Registered<engine::UIRectangle>;
