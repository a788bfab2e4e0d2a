#include "game/fairy/toys/ColorChanger.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/kit/Blend.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"

void ColorChanger::Start() {
    if (!isChanging) return;
    for (const Ref<SpriteRenderer>& part : Painted())  // the game ended before it had its new colour
        if (part) part->color = Kit::At(colors, randomIndex);
    lastIndex = randomIndex;
    isChanging = false;
}

void ColorChanger::OnPointerDown(Object*, Vec2) {
    if (isChanging || colors.empty()) return;
    OnChangeBegins();
    StartRoutine(ChangeColorAnimation());
}

std::vector<Ref<SpriteRenderer>> ColorChanger::Painted() const { return Owner().AllBelow<SpriteRenderer>(); }

Routine ColorChanger::ChangeColorAnimation() {
    isChanging = true;
    randomIndex = Kit::Another(lastIndex, Kit::Count(colors));
    Color target = Kit::At(colors, randomIndex);
    std::vector<Ref<SpriteRenderer>> parts = Painted();
    std::vector<Color> begin;
    for (const Ref<SpriteRenderer>& part : parts) begin.push_back(part ? part->color : target);
    for (float t : Kit::Blend(ChangeSeconds())) {
        for (size_t i = 0; i < parts.size(); ++i)
            if (parts[i]) parts[i]->color = Kit::Mix(begin[i], target, t);
        co_await NextFrame();
    }
    lastIndex = randomIndex;
    isChanging = false;
}

void ColorChanger::Describe(TypeBuilder<ColorChanger>& type) {
    type.Name("Game", "ColorChanger");
    type.Base<ZDInteractive>();
    type.Field("randomIndex", &ColorChanger::randomIndex);
    type.Field("lastIndex", &ColorChanger::lastIndex);
    type.Field("colors", &ColorChanger::colors);
    type.Field("isChanging", &ColorChanger::isChanging);
}
template struct Registered<ColorChanger>;
