#pragma once
#include <string>
#include "engine/scene/Component.h"
#include "game/runtime/backkey/IHandleBackButton.h"

class SupervisorSceneLoader;

/// Closes a scene that lies over the game.
class UnloadSceneOnBackButton : public Component, public IHandleBackButton {
public:
    std::string sceneName;
    int order = 0;

    bool HandlesBack() override { return true; }
    void HandleBackButton() override;

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    Ref<SupervisorSceneLoader> _sceneLoader;  // saved

    static void Describe(TypeBuilder<UnloadSceneOnBackButton>& type);
    friend TypeAccess;
};
