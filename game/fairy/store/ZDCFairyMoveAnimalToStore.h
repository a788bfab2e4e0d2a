#pragma once
#include <vector>
#include "game/core/identifiers/RComponent.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDInteractive.h"

struct RoomInformations;

/// Animals that a child has moved become friends. While the store is shown, one of them stands here as a visitor. Then
/// it goes back to where it was, whichever way the child has left.
class ZDCFairyMoveAnimalToStore : public ZDInteractive {
public:
    struct Animals {
        RSceneObject rAnimal;
        Vec3 defPosition;  // its place in the world
        bool hasBeenMoved = false;

        static void Describe(TypeBuilder<Animals>& type);
    };

    RComponent rRoomEntranceButton, rRoomExitButton;  // stored only: there are more ways in and out
    std::vector<Animals> animalList;
    std::vector<Ref<SceneObject>> movedAnimals;
    Ref<SceneObject> animTemp;  // the visitor
    Vec3 tempPos;               // where it came from
    int animalIndex = 0;

    void RoomEntranceButton_OnPointerDown(Object* sender, Vec2 position);  // a visitor comes
    void RoomExitButton_OnPointerDown(Object* sender, Vec2 position);      // and goes

protected:
    void Start() override;

private:
    void Foreac();
    void CheckAnimalPosition(Animals& temp);
    bool IsFreeToMove(const SceneObject* animal) const;
    void HandleRoomChanged(RoomInformations* room);
    void SendVisitorBack();
    void TakeHome();
    void BringHere();

    static void Describe(TypeBuilder<ZDCFairyMoveAnimalToStore>& type);
    friend TypeAccess;
};
