#include "engine/render/gl/Changes.h"
#include <algorithm>
#include "engine/render/RenderTarget.h"
#include "engine/render/gl/QuadBuffer.h"

namespace engine {

bool Changes::Find(const Orders& orders, const Orders& last) {
    targets.clear();
    readTextures.clear();
    if (orders.size() != last.size()) return false;
    for (size_t i = 0; i < orders.size(); ++i) {
        const DrawQueue::Order &order = orders[i], &before = last[i];
        if (order.target != before.target || order.area != before.area || order.halfView != before.halfView ||
            !order.quads != !before.quads || order.copy || before.copy)
            return false;
        Drawn* drawn = Begin(order);
        if (!drawn) return false;
        const int64_t tooMany = drawn->cleared.Area() * 3 / 4;
        if (order.quads) Compare(order, before, tooMany, drawn->changes);
        else if (order.color != before.color) drawn->changes.Add(PixelBox::Around(order.area));
        if (drawn->changes.Area() > tooMany) return false;
    }
    return true;
}

/// A target can be drawn in parts when each of its pixels is cleared first, and when nobody has looked at it before it
/// is finished. Null: it cannot.
Changes::Drawn* Changes::Begin(const DrawQueue::Order& order) {
    const PixelBox area = PixelBox::Around(order.area);
    if (std::ranges::any_of(readTextures, [&](unsigned texture) { return order.target->IsKnownAs(texture); }))
        return nullptr;
    auto drawn = std::ranges::find(targets, order.target, &Drawn::target);
    if (drawn != targets.end()) return area.Joined(drawn->cleared) == drawn->cleared ? &*drawn : nullptr;
    return order.quads ? nullptr : &targets.emplace_back(order.target, area);
}

/// Light reaches a little further than its own pixels, because it is spread smoothly over those of the target.
static PixelBox LitBy(const PixelBox& box, const RenderTarget& light, const RenderTarget& target) {
    const float x = static_cast<float>(target.Width()) / static_cast<float>(light.Width()),
                y = static_cast<float>(target.Height()) / static_cast<float>(light.Height());
    return PixelBox::Around({static_cast<float>(box.left - 1) * x, static_cast<float>(box.bottom - 1) * y,
                             static_cast<float>(box.Width() + 2) * x, static_cast<float>(box.Height() + 2) * y});
}

void Changes::Compare(const DrawQueue::Order& order, const DrawQueue::Order& last, int64_t tooMany,
                      PixelBoxes& changes) {
    static std::vector<unsigned> textures, changedTextures;
    textures.clear();
    changedTextures.clear();
    order.quads->ListTextures(textures);
    const PixelBox area = PixelBox::Around(order.area);
    for (unsigned texture : textures)
        for (const Drawn& drawn : targets)
            if (drawn.target->IsKnownAs(texture) && !drawn.changes.IsEmpty()) changedTextures.push_back(texture);
    for (const Drawn& drawn : targets)
        if (order.quads->IsLitBy(*drawn.target))
            for (const PixelBox& box : drawn.changes)
                changes.Add(LitBy(box, *drawn.target, *order.target).Within(area));
    readTextures.insert(readTextures.end(), textures.begin(), textures.end());
    order.quads->FindChanges(*last.quads, changedTextures, order.area, order.halfView, tooMany, changes);
}

const PixelBoxes& Changes::In(const RenderTarget& target) const {
    return std::ranges::find(targets, &target, &Drawn::target)->changes;
}

}
