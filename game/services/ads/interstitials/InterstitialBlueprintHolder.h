#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

/// Names the screen that looks like loading and covers the game before an interstitial.
class InterstitialBlueprintHolder : public Asset {
public:
    Ref<SceneObject> interstitialBlueprint;

private:
    static void Describe(TypeBuilder<InterstitialBlueprintHolder>& type);
    friend TypeAccess;
};
