#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Puts the end marker of flying icons onto their bar, once the layout has given the bar its place.
class UISetPath : public Component {
public:
    Ref<Transform> _endPoz, diamondBar;

protected:
    void Start() override;

private:
    Routine YPlaceMarker();

    static void Describe(TypeBuilder<UISetPath>& type);
    friend TypeAccess;
};
