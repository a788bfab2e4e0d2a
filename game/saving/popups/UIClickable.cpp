#include "game/saving/popups/UIClickable.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void UIClickable::PointerClick(const PointerEvent&) {
    constexpr float seconds = 0.2f;
    if (!_isClickable) return;
    Tweens::Start(&Owner(), {.kind = TweenKind::ScaleFrom, .to = Vec3{scale, scale, 1}, .time = seconds});
    CallLater(&UIClickable::OnCompleteAnimation,
              seconds);  // not left to the tween: a reset stops those, and popups outlive it
    _isClickable = false;
}

void UIClickable::OnCompleteAnimation() {
    _isClickable = true;
    OnClick.Raise();
    OnClickWithType.Raise(type);
    OnClickThis.Raise(this);
}

static void Describe(TypeBuilder<UIClickable::Type>& type) {
    type.Name("Game", "Brenvik.UIClickable+Type");
    type.Choice("BigBanner", UIClickable::Type::BigBanner);
    type.Choice("Icon", UIClickable::Type::Icon);
    type.Choice("Button", UIClickable::Type::Button);
    type.Choice("SmallBanner", UIClickable::Type::SmallBanner);
    type.Choice("Answer", UIClickable::Type::Answer);
    type.Choice("Ok", UIClickable::Type::Ok);
}
template struct Registered<UIClickable::Type>;

void UIClickable::Describe(TypeBuilder<UIClickable>& type) {
    type.Name("Game", "Brenvik.UIClickable");
    type.Base<UIObject, IPointerClick>();
    type.Field("type", &UIClickable::type);
    type.Field("scale", &UIClickable::scale);
    type.Event("OnClick", &UIClickable::OnClick);
    type.Event("OnClickWithType", &UIClickable::OnClickWithType);
    type.Event("OnClickThis", &UIClickable::OnClickThis);
    type.Method("IsClickable", &UIClickable::IsClickable);
    type.Method("OnCompleteAnimation", &UIClickable::OnCompleteAnimation);
}
template struct Registered<UIClickable>;
