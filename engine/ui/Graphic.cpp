#include "engine/ui/Graphic.h"
#include <algorithm>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/gl/Batch.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Surroundings.h"
#include "engine/ui/UIRectangle.h"

namespace engine {

void Graphic::CrossFadeAlpha(float to, float seconds) {
    fadeFrom = Fade();
    fadeTo = to;
    fadeStart = Clock::Now();
    fadeEnd = fadeStart + std::max(seconds, 0.f);
}

float Graphic::Fade() const {
    double now = Clock::Now();
    if (now >= fadeEnd) return fadeTo;
    return fadeFrom + (fadeTo - fadeFrom) * static_cast<float>((now - fadeStart) / (fadeEnd - fadeStart));
}

Rect Graphic::Area() const { return Owner().Get<UIRectangle>()->OwnRect(); }

void Graphic::Draw(Batch& batch) const {
    Surroundings around = Surroundings::Of(Owner());
    if (around.clip) batch.ClipTo(*around.clip);
    Color shown = color;
    shown.a *= Fade() * around.opacity;
    Paint(batch, Area(), shown);
}

void Graphic::Describe(TypeBuilder<Graphic>& type) {
    type.Name("Engine", "Graphic");
    type.Base<Renderer>();
    type.Requires<UIRectangle>();
    type.Field("color", &Graphic::color);
    type.Field("takesTouch", &Graphic::takesTouch);
    type.Method("CrossFadeAlpha", &Graphic::CrossFadeAlpha);
}

}

template struct Registered<engine::Graphic>;
