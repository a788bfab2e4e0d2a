#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Sets the started analytics service up for children, and reports the first session of an installation.
class AnalyticsServiceSetup : public Component {
public:
    void Initialize();
    void FirstSessionEvent();

private:
    static void Describe(TypeBuilder<AnalyticsServiceSetup>& type);
    friend TypeAccess;
};
