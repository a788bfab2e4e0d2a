#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/fwd.h"

namespace engine {

/// Content larger than its window, moved by the finger 1:1. It has no momentum, and what code moves
/// meanwhile stays where it was put.
class ScrollView : public Component, public IPointerDrag {
public:
    Ref<UIRectangle> viewport, content;  // the content lies below the viewport
    bool horizontal = true, vertical = true;
    bool clamped = false;  // like a list, which never goes past its ends

    bool IsDragging() const { return isDragging; }

    bool PointerDrag(const PointerEvent& event) override;
    void PointerDragEnd(const PointerEvent& event) override;

protected:
    void OnDisabled() override { isDragging = false; }

private:
    bool isDragging = false;
    int dragger = 0;  // the finger
    Vec2 grip;        // the finger's place in the viewport, from the content's

    Vec2 Clamped(Vec2 way) const;

    static void Describe(TypeBuilder<ScrollView>& type);
    friend TypeAccess;
};

}
