#include "game/menus/widgets/ShrinkToFit.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"

void ShrinkToFit::Start() {
    Place().Parent()->Owner().Get<UIRectangle>()->OnResized.Add(this, &ShrinkToFit::Fit);
    Fit();
}

void ShrinkToFit::Fit() {
    float room = Place().Parent()->Owner().Get<UIRectangle>()->OwnRect().width;
    float scale = std::min(1.f, room / Owner().Get<UIRectangle>()->OwnRect().width);
    Place().SetScale({scale, scale, 1});
}

void ShrinkToFit::Describe(TypeBuilder<ShrinkToFit>& type) {
    type.Name("Game", "ShrinkToFit");
    type.Base<Component>();
}
template struct Registered<ShrinkToFit>;
