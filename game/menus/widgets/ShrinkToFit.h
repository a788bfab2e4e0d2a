#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Scales its rectangle down where its parent is narrower, so that nothing of it is cut off.
class ShrinkToFit : public Component {
protected:
    void Start() override;

private:
    void Fit();

    static void Describe(TypeBuilder<ShrinkToFit>& type);
    friend TypeAccess;
};
