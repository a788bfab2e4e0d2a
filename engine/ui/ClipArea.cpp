#include "engine/ui/ClipArea.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"

namespace engine {

void ClipArea::Surround(Surroundings& element) const {
    if (!IsEnabled()) return;
    auto [a, b, c, d] = Owner().Get<UIRectangle>()->WorldCorners();
    float left = std::min({a.x, b.x, c.x, d.x}), right = std::max({a.x, b.x, c.x, d.x});
    float low = std::min({a.y, b.y, c.y, d.y}), high = std::max({a.y, b.y, c.y, d.y});
    if (const auto& other = element.clip) {
        left = std::max(left, other->x);
        right = std::min(right, other->Right());
        low = std::max(low, other->y);
        high = std::min(high, other->Top());
    }
    element.clip = {left, low, std::max(right - left, 0.f), std::max(high - low, 0.f)};
}

void ClipArea::Describe(TypeBuilder<ClipArea>& type) {
    type.Name("Engine", "ClipArea");
    type.Base<Component, ISurround>();
    type.Requires<UIRectangle>();
}

}

template struct Registered<engine::ClipArea>;
