#pragma once
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

/// An upright rectangle in the world, described by its centre.
class Rectangle {
public:
    float width = 0, height = 0;
    float x = 0, y = 0;

    constexpr Rectangle() = default;
    constexpr Rectangle(float x, float y, float width, float height) : width(width), height(height), x(x), y(y) {}

    constexpr bool IsEmpty() const { return width == 0 && height == 0; }
    constexpr bool Overlaps(const Rectangle& other) const {
        return xMin() < other.xMax() && xMax() > other.xMin() && yMin() < other.Top().y && Top().y > other.yMin();
    }
    constexpr Vec2 center() const { return {x, y}; }
    constexpr void SetCenter(Vec2 center) { x = center.x, y = center.y; }
    constexpr float xMin() const { return x - width / 2; }
    constexpr float xMax() const { return x + width / 2; }
    constexpr float yMin() const { return y - height / 2; }
    constexpr bool Contains(Vec2 point) const {
        return point.x >= xMin() && point.x <= xMax() && point.y >= yMin() && point.y <= Top().y;
    }
    constexpr Vec2 Left() const { return {xMin(), y}; }
    constexpr Vec2 Right() const { return {xMax(), y}; }
    constexpr Vec2 Top() const { return {x, y + height / 2}; }
    constexpr Vec2 Bottom() const { return {x, yMin()}; }
    constexpr Vec2 LeftBottomCorner() const { return {xMin(), yMin()}; }
    constexpr Vec2 LeftTopCorner() const { return {xMin(), y + height / 2}; }
    constexpr Vec2 RightTopCorner() const { return {xMax(), y + height / 2}; }
    constexpr Vec2 RightBottomCorner() const { return {xMax(), yMin()}; }
};
