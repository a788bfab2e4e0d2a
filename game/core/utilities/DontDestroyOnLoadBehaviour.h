#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Keeps its object across scenes.
class DontDestroyOnLoadBehaviour : public Component {
protected:
    void Wake() override;

private:
    static void Describe(TypeBuilder<DontDestroyOnLoadBehaviour>& type);
    friend TypeAccess;
};
