#include "game/menus/widgets/ZDValuesEnumerator.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UIRectangle.h"

void ZDValuesEnumerator::Wake() {
    lenght = std::max(lenght, 1u);
    rectTransform = Owner().Get<UIRectangle>();
}

int ZDValuesEnumerator::Last() const { return std::max(static_cast<int>(lenght), 1) - 1; }

void ZDValuesEnumerator::SetLenght(uint32_t count) {
    lenght = count;
    SetCurrentIndex(index);
}

int ZDValuesEnumerator::SetCurrentIndex(int wanted) {
    index = std::clamp(wanted, 0, Last());
    indexChanged.Raise(index, targetObject);
    return index;
}

void ZDValuesEnumerator::Left() { SetCurrentIndex(index > 0 ? index - 1 : Last()); }
void ZDValuesEnumerator::Right() { SetCurrentIndex(index < Last() ? index + 1 : 0); }

void ZDValuesEnumerator::PointerClick(const PointerEvent& event) {
    Vec2 local;
    if (!rectTransform->ToLocal(event.screen, local)) return;
    Rect area = rectTransform->OwnRect();
    float fraction = (local.x - area.x) / area.width;
    if (fraction > 0.85f) Right();
    else if (fraction < 0.15f) Left();
    else selected.Raise(this);
}

void ZDValuesEnumerator::Describe(TypeBuilder<ZDValuesEnumerator>& type) {
    type.Name("Game", "Zandrel.Core.ZDValuesEnumerator");
    type.Base<Component, IPointerClick>();
    type.Requires<UIRectangle>();
    type.Field("targetObject", &ZDValuesEnumerator::targetObject);
    type.Field("lenght", &ZDValuesEnumerator::lenght);
    type.Event("indexChanged", &ZDValuesEnumerator::indexChanged);
    type.Event("selected", &ZDValuesEnumerator::selected);
    type.Method("GetCurrentIndex", &ZDValuesEnumerator::GetCurrentIndex);
    type.Method("SetCurrentIndex", &ZDValuesEnumerator::SetCurrentIndex);
    type.Method("Left", &ZDValuesEnumerator::Left);
    type.Method("Right", &ZDValuesEnumerator::Right);
}
template struct Registered<ZDValuesEnumerator>;
