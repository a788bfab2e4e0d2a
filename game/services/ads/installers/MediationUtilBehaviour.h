#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Tells the mediation network's SDK when the app pauses and resumes.
class MediationUtilBehaviour : public Component {
public:
    static void OnRuntimeLoad();  // makes the one that lasts for the whole run

protected:
    void OnPause(bool paused) override;

private:
    static inline Ref<MediationUtilBehaviour> _instance;

    static void Describe(TypeBuilder<MediationUtilBehaviour>& type);
    friend TypeAccess;
};
