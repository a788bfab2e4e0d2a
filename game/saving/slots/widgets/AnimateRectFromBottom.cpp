#include "game/saving/slots/widgets/AnimateRectFromBottom.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/utilities/RectTransformExtension.h"

void AnimateRectFromBottom::OnEnabled() {
    Tweens::Stop(&Owner());
    RectTransformExtension::MoveBottomOutside(*Owner().Get<UIRectangle>(), 0);
    Tweens::Start(&Owner(), {.kind = TweenKind::AnchorTo, .to = Vec2{0, 0}, .time = _moveDuration, .ease = _moveEase});
    Place().SetScale({0.4f, 0.4f, 0.4f});
    Tweens::Start(&Owner(), {.kind = TweenKind::ScaleTo,
                             .to = Vec3{1, 1, 1},
                             .time = _scaleDuration,
                             .ease = Ease::InExpo,
                             .then = {this, &AnimateRectFromBottom::Pop}});
}

void AnimateRectFromBottom::Pop() {
    Tweens::Start(&Owner(),
                  {.kind = TweenKind::PunchScale, .to = Vec3{0.15f, 0.1f, 0}, .time = _scalePopDuration, .waves = 1});
}

void AnimateRectFromBottom::Describe(TypeBuilder<AnimateRectFromBottom>& type) {
    type.Name("Game", "SaveSystem.UI.AnimateRectFromBottom");
    type.Base<Component>();
    type.Requires<UIRectangle>();
    type.Field("_moveDuration", &AnimateRectFromBottom::_moveDuration);
    type.Field("_moveEase", &AnimateRectFromBottom::_moveEase);
    type.Field("_scaleDuration", &AnimateRectFromBottom::_scaleDuration);
    type.Field("_scalePopDuration", &AnimateRectFromBottom::_scalePopDuration);
    type.Method("Pop", &AnimateRectFromBottom::Pop);
}
template struct Registered<AnimateRectFromBottom>;
