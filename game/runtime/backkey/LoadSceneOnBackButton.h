#pragma once
#include <string>
#include "engine/scene/Component.h"
#include "game/runtime/backkey/IHandleBackButton.h"

class SupervisorSceneLoader;

/// Leaves for another scene. A second press before it comes starts a second load.
class LoadSceneOnBackButton : public Component, public IHandleBackButton {
public:
    bool HandlesBack() override { return true; }
    void HandleBackButton() override;

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    // saved
    Ref<SupervisorSceneLoader> _sceneLoader;
    std::string _sceneName;
    bool _asSingleMode = false;
    bool _includeSave = false;
    int _order = 0;

    static void Describe(TypeBuilder<LoadSceneOnBackButton>& type);
    friend TypeAccess;
};
