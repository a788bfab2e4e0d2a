#pragma once
#include <string>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class SupervisorSceneLoader;

/// Closes a scene that lies over the game when the app is paused.
class PauseLeaveSceneBehaviour : public Component {
public:
    Ref<SupervisorSceneLoader> sceneLoader;
    std::string closingSceneName;
    bool LeavingSceneTriggered = false;

protected:
    void Start() override;
    void OnPause(bool paused) override;

private:
    static void Describe(TypeBuilder<PauseLeaveSceneBehaviour>& type);
    friend TypeAccess;
};
