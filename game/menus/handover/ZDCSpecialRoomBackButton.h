#pragma once
#include <string>
#include "game/core/objects/ZDBehaviour.h"

class SupervisorSceneLoader;

/// Makes a button of a small scene save and lead back to the main game.
class ZDCSpecialRoomBackButton : public ZDBehaviour {
public:
    Ref<SupervisorSceneLoader> _supervisorSceneLoader;
    Ref<SceneObject> _backButtonSceneObject;  // what its state machine would do elsewhere is switched off
    std::string _middleSceneName;

    void GoBackToMainGame();

protected:
    void Start() override;

private:
    Ref<Button> _backButton;
    bool leaving = false;  // a second tap would load the scene again after the arrival

    static void Describe(TypeBuilder<ZDCSpecialRoomBackButton>& type);
    friend TypeAccess;
};
