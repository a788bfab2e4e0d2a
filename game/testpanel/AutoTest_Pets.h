#pragma once
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDEPetController;

/// The page that shows every pet of the scene, and drops the chosen one in front of the camera.
class AutoTest_Pets : public Component {
public:
    Ref<SceneObject> buttonTemplate;  // its first child holds the picture
    Ref<Transform> parent;
    std::vector<Ref<Button>> buttons;
    std::vector<Ref<ZDEPetController>> pets;

    void ButtonPressed(int index);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::vector<Ref<Object>> photographs;  // textures and sprites, which this page owns

    void ListPets();
    void DropPhotographs();
    Sprite* Photograph(SceneObject& pet);

    static void Describe(TypeBuilder<AutoTest_Pets>& type);
    friend TypeAccess;
};
