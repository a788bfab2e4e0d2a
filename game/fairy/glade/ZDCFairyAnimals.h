#pragma once
#include <vector>
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

/// Shy animals that come and go: every few seconds a hidden one fades in at its place, and ten seconds later it fades
/// away, unless a child has moved it, given it something or brings something.
class ZDCFairyAnimals : public ZDBehaviour {
public:
    struct Animals {
        RSceneObject rAnimal;
        Vec3 defPosition;  // its place in the world

        static void Describe(TypeBuilder<Animals>& type);
    };

    std::vector<Animals> animalList;

protected:
    void Start() override;

private:
    void SendAllAway();
    Routine SpawnRandomAnimal();
    Routine DelayedCheckMoved(size_t entry);
    void CheckAnimalPosition(const Animals& temp);
    Routine FadeAnimal(Ref<SceneObject> animal, bool value);
    void HandleBeforeSave();

    static void Describe(TypeBuilder<ZDCFairyAnimals>& type);
    friend TypeAccess;
};
