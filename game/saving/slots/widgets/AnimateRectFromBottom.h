#pragma once
#include "engine/animation/Ease.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The entrance of a panel, each time it is enabled: it slides up from below its parent, grows, and pops.
class AnimateRectFromBottom : public Component {
protected:
    void OnEnabled() override;

private:
    float _moveDuration = 1;
    Ease _moveEase = Ease::Linear;
    float _scaleDuration = 0.3f, _scalePopDuration = 0.35f;

    void Pop();

    static void Describe(TypeBuilder<AnimateRectFromBottom>& type);
    friend TypeAccess;
};
