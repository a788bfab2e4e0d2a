#pragma once
#include <vector>
#include "game/core/identifiers/RComponent.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDInteractive.h"

/// Animals that a child has moved become friends. When the store is entered, one of them stands here as a visitor, and
/// goes back to where it was when the store is left.
class ZDCFairyMoveAnimalToStore : public ZDInteractive {
public:
    struct Animals {
        RSceneObject rAnimal;
        Vec3 defPosition;  // its place in the world
        bool hasBeenMoved = false;

        static void Describe(TypeBuilder<Animals>& type);
    };

    RComponent rRoomEntranceButton, rRoomExitButton;
    std::vector<Animals> animalList;
    std::vector<Ref<SceneObject>> movedAnimals;
    Ref<SceneObject> animTemp;  // the visitor
    Vec3 tempPos;               // where it came from
    int animalIndex = 0;

    // Further ways in and out may call these too.
    void RoomEntranceButton_OnPointerDown(Object* sender, Vec2 position);
    void RoomExitButton_OnPointerDown(Object* sender, Vec2 position);

protected:
    void Start() override;

private:
    void Foreac();
    void CheckAnimalPosition(Animals& temp);
    void ListenToButtons();
    void SendVisitorBack();

    static void Describe(TypeBuilder<ZDCFairyMoveAnimalToStore>& type);
    friend TypeAccess;
};
