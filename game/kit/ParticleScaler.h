#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// On the root of an effect blueprint: makes the whole effect larger or smaller.
class ParticleScaler : public Component {
public:
    float particleScale = 1;  // last asked for
    bool alsoScaleSceneobject = true;

    /// Multiplies by `newScale` itself, not by its ratio to the last one: it is meant for a fresh copy.
    void Scale(float newScale);

protected:
    void Wake() override;

private:
    float prevScale = 1;  // last applied

    static void Describe(TypeBuilder<ParticleScaler>& type);
    friend TypeAccess;
};
