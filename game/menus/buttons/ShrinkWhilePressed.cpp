#include "game/menus/buttons/ShrinkWhilePressed.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

void ShrinkWhilePressed::PointerDown(const PointerEvent&) {
    Tweens::Start(&Owner(), {.kind = TweenKind::ScaleTo, .to = Vec2{pressedScale, pressedScale}, .time = 0.1f});
}

void ShrinkWhilePressed::PointerUp(const PointerEvent&) {
    Tweens::Start(&Owner(), {.kind = TweenKind::ScaleTo, .to = Vec2{1, 1}, .time = 0.25f, .ease = Ease::OutBack});
}

void ShrinkWhilePressed::OnDisabled() {
    Tweens::Stop(&Owner(), TweenKind::ScaleTo);
    Place().SetScale({1, 1, 1});
}

void ShrinkWhilePressed::Describe(TypeBuilder<ShrinkWhilePressed>& type) {
    type.Name("Game", "ShrinkWhilePressed");
    type.Base<Component, IPointerDown, IPointerUp>();
    type.Field("pressedScale", &ShrinkWhilePressed::pressedScale);
}
template struct Registered<ShrinkWhilePressed>;
