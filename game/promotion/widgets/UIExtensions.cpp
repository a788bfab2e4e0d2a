#include "game/promotion/widgets/UIExtensions.h"
#include <algorithm>
#include <cmath>
#include "engine/render/Texture.h"
#include "engine/scene/Transform.h"
#include "engine/ui/TexturePicture.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/utilities/RectTransformExtension.h"

Vec2 UIExtensions::SizeToParent(TexturePicture& image, float padding) {
    if (!image.Place().Parent()) return {0, 0};
    UIRectangle& rectangle = *Cast::RT(&image);
    Vec2 size{0, 0};
    if (image.texture) {
        Ref<UIRectangle> parent = RectTransformExtension::GetParent(rectangle);
        if (!parent) return rectangle.SizeDelta();
        Vec2 room = parent->OwnRect().Size() * (1 - padding);
        if (std::lrint(image.Place().WorldAngles().z) % 180 == 90) std::swap(room.x, room.y);
        const float ratio = static_cast<float>(image.texture->Width()) / static_cast<float>(image.texture->Height());
        size = room.y * ratio > room.x ? Vec2{room.x, room.x / ratio} : Vec2{room.y * ratio, room.y};
    }
    RectTransformExtension::SetSize(rectangle, size);
    return size;
}

bool UIExtensions::WorldSpaceOverlaps(const UIRectangle& overlapping, const UIRectangle& overlapped) {
    const auto a = overlapping.WorldCorners(), b = overlapped.WorldCorners();
    auto along = [&](float Vec3::*axis) {
        return std::max(a[0].*axis, a[2].*axis) > std::min(b[0].*axis, b[2].*axis) &&
               std::max(b[0].*axis, b[2].*axis) > std::min(a[0].*axis, a[2].*axis);
    };
    return along(&Vec3::x) && along(&Vec3::y);
}

void UIExtensions::ReplaceTexture(TexturePicture* image, Texture* texture) {
    DestroyNow(image ? std::exchange(image->texture, texture).Get() : texture);
}
