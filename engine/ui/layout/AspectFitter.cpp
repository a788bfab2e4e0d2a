#include "engine/ui/layout/AspectFitter.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"

namespace engine {

void AspectFitter::Wake() {
    Owner().Get<UIRectangle>()->OnResized.Add(this, &AspectFitter::Fit);
    Fit();
}

void AspectFitter::SetRatio(float value) {
    ratio = value;
    Fit();
}

void AspectFitter::Fit() {
    Ref<UIRectangle> rectangle = Owner().Get<UIRectangle>();
    if (rectangle && ratio > 0 && IsEnabled()) rectangle->SetSize(Axis::Y, rectangle->OwnRect().width / ratio);
}

void AspectFitter::Describe(TypeBuilder<AspectFitter>& type) {
    type.Name("Engine", "AspectFitter");
    type.Base<Component>();
    type.Requires<UIRectangle>();
    type.Property("ratio", &AspectFitter::Ratio, &AspectFitter::SetRatio);
}

}

template struct Registered<engine::AspectFitter>;
