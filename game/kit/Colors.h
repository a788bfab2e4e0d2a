#pragma once
#include "engine/core/math/Color.h"
#include "game/core/Engine.h"

namespace Kit {

inline constexpr Color White{1, 1, 1, 1};

/// Equal but for rounding.
inline bool IsSameColor(const Color& a, const Color& b) {
    Color d = a - b;
    return d.r * d.r + d.g * d.g + d.b * d.b + d.a * d.a < 1e-10f;
}
inline bool IsEmptyColor(const Color& color) { return IsSameColor(color, {}); }  // all zero: the designer set none
inline Color WithAlpha(const Color& color, float alpha) { return {color.r, color.g, color.b, alpha}; }

// For all sprites at and below the object, inactive ones too. None is ignored.
void Tint(SceneObject* object, const Color& color);
void SetAlpha(SceneObject* object, float alpha);

}
