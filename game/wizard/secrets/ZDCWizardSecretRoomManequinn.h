#pragma once
#include <vector>
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDClickableObject;

/// Mannequins to leaf through with two buttons. One is in view; the others wait high above the room.
class ZDCWizardSecretRoomManequinn : public Component {
public:
    Ref<ZDClickableObject> left, right;
    int currentLevel = 0;
    Ref<AudioClip> spawnSound;
    std::vector<Ref<Transform>> manequins;
    bool wasSetup = false;

    void SetupManequinn();
    void MoveManequinnToHundred();
    void MoveCurrentManequinn(int level);

protected:
    void Start() override;

private:
    void Button_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardSecretRoomManequinn>& type);
    friend TypeAccess;
};
