#pragma once
#include "game/core/Engine.h"

/// Curves for motions written by hand: `t` the time gone by, `b` the start value, `c` the whole change, `d` the
/// duration. Nothing is clamped, and the exponential ones miss their ends a little.
namespace ZDCVelmiraEaseTypes {
float LinearTween(float t, float b, float c, float d);
float EaseInQuad(float t, float b, float c, float d);
float EaseOutQuad(float t, float b, float c, float d);
float EaseInOutQuad(float t, float b, float c, float d);
float EaseInCubic(float t, float b, float c, float d);
float EaseOutCubic(float t, float b, float c, float d);
float EaseInOutCubic(float t, float b, float c, float d);
float EaseInQuart(float t, float b, float c, float d);
float EaseOutQuart(float t, float b, float c, float d);
float EaseInOutQuart(float t, float b, float c, float d);
float EseInQuint(float t, float b, float c, float d);
float EaseOutQuint(float t, float b, float c, float d);
float EaseInOutQuint(float t, float b, float c, float d);
float EaseInSine(float t, float b, float c, float d);
float EaseOutSine(float t, float b, float c, float d);
float EaseInOutSine(float t, float b, float c, float d);
float EaseInExpo(float t, float b, float c, float d);
float EaseOutExpo(float t, float b, float c, float d);
float EaseInOutExpo(float t, float b, float c, float d);
float EaseInCirc(float t, float b, float c, float d);
float EaseOutCirc(float t, float b, float c, float d);
float EaseInOutCirc(float t, float b, float c, float d);
}
