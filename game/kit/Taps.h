#pragma once
#include "game/core/objects/ZDClickableObject.h"

namespace Kit {

/// For a prop's `Start`: presses on the clickable of its own object call `handler`. Without a clickable nothing does.
template <class T> void OnTap(T* prop, void (T::*handler)(Object*, Vec2)) {
    if (auto clickable = prop->Owner().template Get<ZDClickableObject>()) clickable->OnPointerDown.Add(prop, handler);
}

}
