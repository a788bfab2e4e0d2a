#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Makes a grid as high as its rows, so that it can be scrolled, and any frame around it as high as needed.
class GrowWithGrid : public Component {
protected:
    void LateUpdate() override;

private:
    Ref<UIRectangle> _frame;
    float _frameMargin = 0;  // what the frame is higher than the grid
    float _frameLimit = 900;

    static void Describe(TypeBuilder<GrowWithGrid>& type);
    friend TypeAccess;
};
