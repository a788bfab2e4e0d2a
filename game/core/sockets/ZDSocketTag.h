#pragma once
#include <utility>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec3.h"
#include "game/core/sockets/SensitiveType.h"

enum class FlipDirection : uint8_t { None = 0, FlipX = 1, FlipY = 2, Both = 3 };

/// How a draggable sits in the sockets of one type. When it lists a type twice, the first entry counts.
struct ZDSocketTag {
    using FlipDirection = ::FlipDirection;

    SensitiveType socketTag;
    Vec2 offset{};  // local position under the socket or its target
    float rotate = 0;
    FlipDirection flipping = FlipDirection::None;
    bool onlyDetectHover = false;  // notices such sockets, but is never put into one
    Ref<AudioClip> enterClip;      // when the socket has none

    ZDSocketTag() = default;
    ZDSocketTag(SensitiveType socketTag, Vec2 offset, float rotate = 0, bool hover = false)
        : socketTag(std::move(socketTag)), offset(offset), rotate(rotate), onlyDetectHover(hover) {}

    std::string ToString() const;  // the type's name with "-" for "\"

    static void Describe(TypeBuilder<ZDSocketTag>& type);
};
