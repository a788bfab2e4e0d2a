#pragma once
#include "game/core/objects/ZDBehaviour.h"

class LoadSceneBootStep;

/// What the loading scene shows while it waits.
class LoadGameProgressDisplayBehavior : public ZDBehaviour {
    // saved
    Ref<LoadSceneBootStep> _loadGame;
    Ref<Label> _progressText;
    Ref<Transform> _loadingImage;
    float _rotationSpeed = 8;
    Vec3 _rotationEuler{};
    float _progress = 0;

    static void Describe(TypeBuilder<LoadGameProgressDisplayBehavior>& type);
    friend TypeAccess;
};
