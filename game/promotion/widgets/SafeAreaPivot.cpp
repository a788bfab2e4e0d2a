#include "game/promotion/widgets/SafeAreaPivot.h"
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/utilities/RectTransformExtension.h"

void SafeAreaPivot::Wake() {
    Cast::RT(this)->OnResized.Add(this, &SafeAreaPivot::UpdatePos);
    Cast::RT(this)->OnParentChanged.Add(this, &SafeAreaPivot::UpdatePos);
}

void SafeAreaPivot::Update() {
    const Orientation now{Device::Current().screen, Device::Current().safeArea};
    if (std::exchange(_orientation, now) != now) UpdatePos();
}

void SafeAreaPivot::UpdatePos() {
    using namespace RectTransformExtension;
    UIRectangle& element = *Cast::RT(this);
    Ref<Canvas> canvas = GetRootCanvas(element);
    if (!GetParent(element) || !canvas) return;

    const Device& device = Device::Current();
    const Rect pixels = GetPixelRect(element, *canvas);
    float fromLeft = 0, fromRight = 0;
    for (const Rect& cutout : device.cutouts) {
        if (cutout.Top() < pixels.y || cutout.y > pixels.Top()) continue;
        if (cutout.x <= 0) fromLeft = std::max(fromLeft, cutout.Right());
        if (cutout.Right() + 1 >= device.screen.x) fromRight = std::max(fromRight, device.screen.x - cutout.x);
    }
    const float unitsPerPixel = 1 / canvas->ScaleFactor();
    if (_pivotDirection == PivotDirection::AnchorRight) MoveRightInside(element, fromRight * unitsPerPixel + _distance);
    else if (_pivotDirection == PivotDirection::AnchorLeft)
        MoveLeftInside(element, fromLeft * unitsPerPixel + _distance);
    else throw std::out_of_range("_pivotDirection");
}

static void Describe(TypeBuilder<SafeAreaPivot::PivotDirection>& type) {
    type.Name("Game", "CrossPromo.SafeAreaPivot+PivotDirection");
    type.Choice("AnchorRight", SafeAreaPivot::PivotDirection::AnchorRight);
    type.Choice("AnchorLeft", SafeAreaPivot::PivotDirection::AnchorLeft);
}
template struct Registered<SafeAreaPivot::PivotDirection>;

void SafeAreaPivot::Describe(TypeBuilder<SafeAreaPivot>& type) {
    type.Name("Game", "CrossPromo.SafeAreaPivot");
    type.Base<Component>();
    type.NeverSaved();
    type.Requires<UIRectangle>();
    type.Field("_pivotDirection", &SafeAreaPivot::_pivotDirection);
    type.Field("_distance", &SafeAreaPivot::_distance);
}
template struct Registered<SafeAreaPivot>;
