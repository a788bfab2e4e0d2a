#include "game/promotion/widgets/UIRectExtension.h"
#include "engine/core/Rect.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"

void UIRectExtension::MoveBottom(UIRectangle& rectangle, float bottom) {
    Ref<Transform> parent = rectangle.Place().Parent();
    float lowerEdge = parent->Owner().Get<UIRectangle>()->OwnRect().y;
    float anchors = rectangle.AnchorMin().y + rectangle.AnchorMax().y;
    rectangle.SetAnchoredPosition({rectangle.AnchoredPosition().x, lowerEdge * anchors + bottom});
}

void UIRectExtension::MoveBottomOutside(UIRectangle& rectangle, float bottom) {
    MoveBottom(rectangle, bottom - rectangle.OwnRect().height / 2);
}
