#include "game/core/utilities/RectTransformExtension.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIRectangle.h"

namespace {
Rect ParentArea(const UIRectangle& element) { return RectTransformExtension::GetParent(element)->OwnRect(); }
Vec2 AnchorSum(const UIRectangle& element) { return element.AnchorMin() + element.AnchorMax(); }

void PutX(UIRectangle& element, float x) { element.SetAnchoredPosition({x, element.AnchoredPosition().y}); }
void PutY(UIRectangle& element, float y) { element.SetAnchoredPosition({element.AnchoredPosition().x, y}); }
void PutLeft(UIRectangle& element, float x) { element.SetOffsetMin({x, element.OffsetMin().y}); }
void PutRight(UIRectangle& element, float x) { element.SetOffsetMax({x, element.OffsetMax().y}); }
void PutTop(UIRectangle& element, float y) { element.SetOffsetMax({element.OffsetMax().x, y}); }
void PutBottom(UIRectangle& element, float y) { element.SetOffsetMin({element.OffsetMin().x, y}); }
}

Ref<UIRectangle> Cast::RT(const SceneObject* object) { return object ? object->Get<UIRectangle>() : nullptr; }
Ref<UIRectangle> Cast::RT(const Component* component) { return component ? RT(&component->Owner()) : nullptr; }

namespace RectTransformExtension {

void MoveLeft(UIRectangle& element, float left) { PutX(element, ParentArea(element).x * AnchorSum(element).x + left); }
void MoveRight(UIRectangle& element, float right) { element.SetAnchoredPosition(GetMoveRight(element, right)); }
void MoveTop(UIRectangle& element, float top) {
    PutY(element, ParentArea(element).Top() * (2 - AnchorSum(element).y) - top);
}
void MoveBottom(UIRectangle& element, float bottom) {
    PutY(element, ParentArea(element).y * AnchorSum(element).y + bottom);
}
void Move(UIRectangle& element, Vec2 point) {
    MoveLeft(element, point.x);
    MoveBottom(element, point.y);
}
Vec2 GetMoveRight(const UIRectangle& element, float right) {
    return {ParentArea(element).Right() * (2 - AnchorSum(element).x) - right, element.AnchoredPosition().y};
}

void MoveLeftInside(UIRectangle& element, float left) {
    MoveLeft(element, GetWidth(element) * element.Pivot().x + left);
}
void MoveRightInside(UIRectangle& element, float right) {
    element.SetAnchoredPosition(GetMoveRightInside(element, right));
}
void MoveTopInside(UIRectangle& element, float top) { MoveTop(element, GetHeight(element) / 2 + top); }
void MoveBottomInside(UIRectangle& element, float bottom) { MoveBottom(element, GetHeight(element) / 2 + bottom); }
void MoveInside(UIRectangle& element, Vec2 point) {
    MoveLeftInside(element, point.x);
    MoveBottomInside(element, point.y);
}
Vec2 GetMoveRightInside(const UIRectangle& element, float right) {
    return GetMoveRight(element, GetWidth(element) * (1 - element.Pivot().x) + right);
}

void MoveLeftOutside(UIRectangle& element, float left) { MoveLeft(element, left - GetWidth(element) / 2); }
void MoveRightOutside(UIRectangle& element, float right) { MoveRight(element, right - GetWidth(element) / 2); }
void MoveTopOutside(UIRectangle& element, float top) { MoveTop(element, top - GetHeight(element) / 2); }
void MoveBottomOutside(UIRectangle& element, float bottom) { MoveBottom(element, bottom - GetHeight(element) / 2); }
void MoveOutside(UIRectangle& element, Vec2 point) {
    MoveLeftOutside(element, point.x);
    MoveBottomOutside(element, point.y);
}

void MoveFrom(UIRectangle& element, const MinMax& anchors, Vec2 point) {
    element.SetAnchoredPosition(AnchorToParentSpace(element, AnchorOrigin(anchors) - AnchorOrigin(element)) + point);
}

void SetLeft(UIRectangle& element, float left) { PutLeft(element, ParentToChildSpace(element, {left, 0}).x); }
void SetRight(UIRectangle& element, float right) {
    PutRight(element, ParentArea(element).Right() * (2 - 2 * element.AnchorMax().x) + right);
}
void SetTop(UIRectangle& element, float top) {
    PutTop(element, ParentArea(element).Top() * (2 - 2 * element.AnchorMax().y) + top);
}
void SetBottom(UIRectangle& element, float bottom) { PutBottom(element, ParentToChildSpace(element, {0, bottom}).y); }

void SetLeftFrom(UIRectangle& element, const MinMax& anchors, float left) {
    PutLeft(element, AnchorToParentSpace(element, anchors.min - element.AnchorMin()).x + left);
}
void SetRightFrom(UIRectangle& element, const MinMax& anchors, float right) {
    PutRight(element, AnchorToParentSpace(element, anchors.max - element.AnchorMax()).x + right);
}
void SetTopFrom(UIRectangle& element, const MinMax& anchors, float top) {
    PutTop(element, AnchorToParentSpace(element, anchors.max - element.AnchorMax()).y + top);
}
void SetBottomFrom(UIRectangle& element, const MinMax& anchors, float bottom) {
    PutBottom(element, AnchorToParentSpace(element, anchors.min - element.AnchorMin()).y + bottom);
}

void SetRelativeLeft(UIRectangle& element, float left) { PutLeft(element, element.AnchoredPosition().x + left); }
void SetRelativeRight(UIRectangle& element, float right) { PutRight(element, element.AnchoredPosition().x + right); }
void SetRelativeTop(UIRectangle& element, float top) { PutTop(element, element.AnchoredPosition().y + top); }
void SetRelativeBottom(UIRectangle& element, float bottom) {
    PutBottom(element, element.AnchoredPosition().y + bottom);
}

Vec2 GetLeft(const UIRectangle& element) { return {element.OffsetMin().x, element.AnchoredPosition().y}; }
Vec2 GetRight(const UIRectangle& element) { return {element.OffsetMax().x, element.AnchoredPosition().y}; }
Vec2 GetTop(const UIRectangle& element) { return {element.AnchoredPosition().x, element.OffsetMax().y}; }
Vec2 GetBottom(const UIRectangle& element) { return {element.AnchoredPosition().x, element.OffsetMin().y}; }

float GetWidth(const UIRectangle& element) { return element.OwnRect().width; }
float GetHeight(const UIRectangle& element) { return element.OwnRect().height; }
Vec2 GetSize(const UIRectangle& element) { return element.OwnRect().Size(); }
void SetWidth(UIRectangle& element, float width) { element.SetSize(Axis::X, width); }
void SetHeight(UIRectangle& element, float height) { element.SetSize(Axis::Y, height); }
void SetSize(UIRectangle& element, Vec2 size) {
    SetWidth(element, size.x);
    SetHeight(element, size.y);
}

MinMax GetAnchors(const UIRectangle& element) { return {element.AnchorMin(), element.AnchorMax()}; }
void SetAnchors(UIRectangle& element, const MinMax& anchors) {
    element.SetAnchorMin(anchors.min);
    element.SetAnchorMax(anchors.max);
}
Ref<UIRectangle> GetParent(const UIRectangle& element) { return Cast::RT(element.Place().Parent()); }

Vec2 AnchorOrigin(const MinMax& anchors) { return (anchors.min + anchors.max) / 2; }
Vec2 AnchorOrigin(const UIRectangle& element) { return AnchorOrigin(GetAnchors(element)); }
Vec2 AnchorOriginParent(const UIRectangle& element) { return AnchorToParentSpace(element, AnchorOrigin(element)); }
Vec2 AnchorToParentSpace(const UIRectangle& element, Vec2 point) {
    const Rect parent = ParentArea(element);
    return {point.x * parent.width, point.y * parent.height};
}
Vec2 ParentToAnchorSpace(const UIRectangle& element, Vec2 point) {
    const Rect parent = ParentArea(element);
    return {parent.width == 0 ? 0 : point.x / parent.width, parent.height == 0 ? 0 : point.y / parent.height};
}
Vec2 ParentToChildSpace(const UIRectangle& element, Vec2 point) {
    const Rect parent = ParentArea(element);
    return Vec2{parent.x * element.AnchorMin().x, parent.y * element.AnchorMin().y} * 2 + point;
}
Vec2 ChildToParentSpace(const UIRectangle& element, Vec2 point) { return AnchorOriginParent(element) + point; }

Rect GetWorldRect(const UIRectangle& element) {
    const auto corners = element.WorldCorners();
    return {corners[1].x, -corners[1].y, corners[2].x - corners[1].x, corners[1].y - corners[0].y};
}

Rect GetCanvasRect(const UIRectangle& element) {
    const Rect world = GetWorldRect(element);
    const Vec3 scale = element.Place().WorldScale();
    return {world.x / scale.x, world.y / scale.y, world.width / scale.x, world.height / scale.y};
}

Rect GetPixelRect(const UIRectangle& element, const Canvas& canvas) {
    const Vec3 world = element.Place().WorldPosition();
    Vec2 pivot = world;
    if (Ref<Camera> camera = canvas.camera ? canvas.camera : Camera::Main();
        camera && canvas.place == CanvasPlace::Camera)
        pivot = camera->WorldToScreen(world);
    const Vec2 size = GetSize(element) * canvas.ScaleFactor();
    return {pivot.x - size.x * element.Pivot().x, pivot.y - size.y * element.Pivot().y, size.x, size.y};
}

Ref<Canvas> GetRootCanvas(const UIRectangle& element) { return Canvas::Root(element.Owner()); }

void Log(const UIRectangle& element, const std::string& message) { engine::Log::Info(message, &element); }

}
