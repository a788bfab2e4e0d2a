#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/Engine.h"

/// The promotion's layout groups stay disabled and cost nothing in a frame. These run them once.
namespace UIUtils {

/// Lays the rectangle out and sizes it to its active children, plus the bonus. Without any, the size is 0.
void UpdateSize(UIRectangle* rect, float bonusWidth, float bonusHeight, bool width, bool height);
void UpdateLayoutOnce(LayoutGroup* layoutGroup, bool width, bool height);
/// All groups at and below it, the inner ones first.
void UpdateNestedLayoutOnce(UIRectangle* rect, bool width, bool height);
inline void UpdateNestedWidthOnce(UIRectangle* rect) { UpdateNestedLayoutOnce(rect, true, false); }
inline void UpdateNestedHeightOnce(UIRectangle* rect) { UpdateNestedLayoutOnce(rect, false, true); }

/// A copy of an element's blueprint as the last child of `parent`, at scale 1.
template <class T> Ref<T> Instantiate(const Ref<T>& blueprint, const Component& parent) {
    SceneObject& copy = Copy(blueprint->Owner(), &parent.Owner());
    copy.Place().SetScale({1, 1, 1});
    return copy.Get<T>();
}

}
