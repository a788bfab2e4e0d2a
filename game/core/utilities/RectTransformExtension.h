#pragma once
#include <string>
#include "engine/core/Ref.h"
#include "engine/core/math/Rect.h"
#include "game/core/utilities/Anchors.h"

/// The rectangle of an object, or of a component's object. None when there is none.
namespace Cast {
Ref<UIRectangle> RT(const SceneObject* object);
Ref<UIRectangle> RT(const Component* component);
}

/// Places an interface rectangle by the edges of its parent, which has to be one too, with its pivot in the middle.
namespace RectTransformExtension {

// The pivot, so far inward from an edge of the parent.
void MoveLeft(UIRectangle& element, float left);
void MoveRight(UIRectangle& element, float right);
void MoveTop(UIRectangle& element, float top);
void MoveBottom(UIRectangle& element, float bottom);
void Move(UIRectangle& element, Vec2 point);                 // left and bottom
Vec2 GetMoveRight(const UIRectangle& element, float right);  // where `MoveRight` would put it

// The element's outer edge, so far inward from an edge of the parent: at 0 it lies just inside.
void MoveLeftInside(UIRectangle& element, float left);
void MoveRightInside(UIRectangle& element, float right);
void MoveTopInside(UIRectangle& element, float top);
void MoveBottomInside(UIRectangle& element, float bottom);
void MoveInside(UIRectangle& element, Vec2 point);
Vec2 GetMoveRightInside(const UIRectangle& element, float right);

// The element's inner edge, so far inward from an edge of the parent: at 0 it lies just outside.
void MoveLeftOutside(UIRectangle& element, float left);
void MoveRightOutside(UIRectangle& element, float right);
void MoveTopOutside(UIRectangle& element, float top);
void MoveBottomOutside(UIRectangle& element, float bottom);
void MoveOutside(UIRectangle& element, Vec2 point);

void MoveFrom(UIRectangle& element, const MinMax& anchors, Vec2 point);  // the pivot, from the middle of other anchors

// One edge, from the same edge of the parent: rightward and upward.
void SetLeft(UIRectangle& element, float left);
void SetRight(UIRectangle& element, float right);
void SetTop(UIRectangle& element, float top);
void SetBottom(UIRectangle& element, float bottom);
// One edge, from the same edge of the parent: inward.
inline void Left(UIRectangle& element, float left) { SetLeft(element, left); }
inline void Right(UIRectangle& element, float right) { SetRight(element, -right); }
inline void Top(UIRectangle& element, float top) { SetTop(element, -top); }
inline void Bottom(UIRectangle& element, float bottom) { SetBottom(element, bottom); }
// One edge, from other anchors.
void SetLeftFrom(UIRectangle& element, const MinMax& anchors, float left);
void SetRightFrom(UIRectangle& element, const MinMax& anchors, float right);
void SetTopFrom(UIRectangle& element, const MinMax& anchors, float top);
void SetBottomFrom(UIRectangle& element, const MinMax& anchors, float bottom);
// One edge, from the element's own position.
void SetRelativeLeft(UIRectangle& element, float left);
void SetRelativeRight(UIRectangle& element, float right);
void SetRelativeTop(UIRectangle& element, float top);
void SetRelativeBottom(UIRectangle& element, float bottom);

// The point of an edge that lies beside, above or below the pivot.
Vec2 GetLeft(const UIRectangle& element);
Vec2 GetRight(const UIRectangle& element);
Vec2 GetTop(const UIRectangle& element);
Vec2 GetBottom(const UIRectangle& element);

float GetWidth(const UIRectangle& element);
float GetHeight(const UIRectangle& element);
Vec2 GetSize(const UIRectangle& element);
void SetWidth(UIRectangle& element, float width);
void SetHeight(UIRectangle& element, float height);
void SetSize(UIRectangle& element, Vec2 size);

MinMax GetAnchors(const UIRectangle& element);
void SetAnchors(UIRectangle& element, const MinMax& anchors);
Ref<UIRectangle> GetParent(const UIRectangle& element);

// Anchor space counts in shares of the parent, parent space in units from its lower left corner, and child space from
// the element's anchors.
Vec2 AnchorOrigin(const MinMax& anchors);  // their middle
Vec2 AnchorOrigin(const UIRectangle& element);
Vec2 AnchorOriginParent(const UIRectangle& element);
Vec2 AnchorToParentSpace(const UIRectangle& element, Vec2 point);
Vec2 ParentToAnchorSpace(const UIRectangle& element, Vec2 point);  // 0 along a side of length 0
Vec2 ParentToChildSpace(const UIRectangle& element, Vec2 point);
Vec2 ChildToParentSpace(const UIRectangle& element, Vec2 point);

Rect GetWorldRect(const UIRectangle& element);   // by its upper left corner, with y counted downward
Rect GetCanvasRect(const UIRectangle& element);  // by its upper left corner, without the canvas's scale
Rect GetPixelRect(const UIRectangle& element, const Canvas& canvas);
Ref<Canvas> GetRootCanvas(const UIRectangle& element);

void Log(const UIRectangle& element, const std::string& message);
inline void DebugOutput(const UIRectangle&) {}  // has nothing to say

}
