#pragma once
#include "engine/core/Event.h"
#include "engine/ui/PointerEvent.h"
#include "game/saving/popups/UIObject.h"

/// An element that springs back from a click, and reports the click once it has. It ignores clicks meanwhile.
class UIClickable : public UIObject, public IPointerClick {
public:
    enum class Type : int32_t { BigBanner, Icon, Button, SmallBanner, Answer, Ok };

    Event<> OnClick;
    Event<Type> OnClickWithType;
    Event<UIClickable*> OnClickThis;
    Type type = Type::BigBanner;
    float scale = 0.9f;  // where the animation starts

    bool IsClickable() const { return _isClickable; }
    void PointerClick(const PointerEvent& event) override;
    void OnCompleteAnimation();

private:
    bool _isClickable = true;

    static void Describe(TypeBuilder<UIClickable>& type);
    friend TypeAccess;
};
