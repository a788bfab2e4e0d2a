#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Rect.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Keeps a panel that fills the screen clear of notches and rounded corners.
class SafeArea : public Component {
public:
    bool UseTop = true, UseBottom = true, UseLeft = true, UseRight = true;

protected:
    void Wake() override;
    void Update() override;

private:
    Ref<UIRectangle> _panel;
    Rect _lastSafeArea;
    float _timer = 0;  // since the last look

    void Refresh();

    static void Describe(TypeBuilder<SafeArea>& type);
    friend TypeAccess;
};
