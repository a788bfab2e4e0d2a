#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Logs the app's package name.
class PrintAppBundle : public Component {
protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<PrintAppBundle>& type);
    friend TypeAccess;
};
