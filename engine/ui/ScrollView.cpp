#include "engine/ui/ScrollView.h"
#include <algorithm>
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/device/Device.h"
#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"

namespace engine {

bool ScrollView::PointerDrag(const PointerEvent& event) {
    if (!viewport || !content || (isDragging && event.finger != dragger)) return false;
    Vec2 finger;
    if (!isDragging) {
        Vec2 way = event.screen - event.pressed;
        float free = std::max(horizontal ? std::fabs(way.x) : 0, vertical ? std::fabs(way.y) : 0);
        if (free <= Device::Current().dpi / 24 || !viewport->ToLocal(event.pressed, finger)) return false;
        isDragging = true;
        dragger = event.finger;
        grip = finger - content->AnchoredPosition();
    }
    if (!viewport->ToLocal(event.screen, finger)) return true;
    Vec2 way = finger - grip - content->AnchoredPosition();
    content->SetAnchoredPosition(content->AnchoredPosition() + Clamped({horizontal ? way.x : 0, vertical ? way.y : 0}));
    return true;
}

void ScrollView::PointerDragEnd(const PointerEvent& event) {
    if (event.finger == dragger) isDragging = false;
}

/// As much of the way as leaves no gap between the content and an edge of the window.
Vec2 ScrollView::Clamped(Vec2 way) const {
    if (!clamped) return way;
    Rect window = viewport->OwnRect();
    auto corners = content->WorldCorners();
    Vec2 low = viewport->Place().ToLocal(corners[0]), high = viewport->Place().ToLocal(corners[2]);
    auto clamp = [](float way, float low, float high, float from, float to) {
        if (high - low <= to - from) return 0.f;
        return std::clamp(way, std::min(to - high, 0.f), std::max(from - low, 0.f));
    };
    return {clamp(way.x, low.x, high.x, window.x, window.Right()), clamp(way.y, low.y, high.y, window.y, window.Top())};
}

void ScrollView::Describe(TypeBuilder<ScrollView>& type) {
    type.Name("Engine", "ScrollView");
    type.Base<Component>();
    type.Field("viewport", &ScrollView::viewport);
    type.Field("content", &ScrollView::content);
    type.Field("horizontal", &ScrollView::horizontal);
    type.Field("vertical", &ScrollView::vertical);
    type.Field("clamped", &ScrollView::clamped);
}

}

template struct Registered<engine::ScrollView>;
