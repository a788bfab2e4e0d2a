#pragma once
#include <vector>
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDClickSpawner;
class ZDDraggableObject;

/// The fortune teller. At a tap his crystal ball swirls, and a coloured ball drops into the tray below, knocking out
/// the one that lay there.
class ZDCVillageWizard : public ZDBehaviour {
public:
    Ref<AudioClip> generateSound, mixSound;
    std::vector<Color> colors;
    RSceneObject ballSphere;             // its children 1 to 3 are the frames of the swirl
    Ref<SceneObject> states;             // the crystal ball at rest
    Ref<Transform> targetInFrontOfMask;  // holds the ball in the tray
    bool isConjuring = false;            // from a tap until its ball appears

protected:
    void Start() override;

private:
    Ref<ZDClickSpawner> spawner;

    void HandleOnPointerDown(Object* sender, Vec2 position);
    Routine GenerateBall();
    void HandOut();
    void ShowSwirl(int frame);  // 0: at rest
    void HandleDraggableSpawned(Object* sender, ZDDraggableObject* ball);
    Routine EnableDragCollider(Ref<ZDDraggableObject> ball);
    void Settle();

    static void Describe(TypeBuilder<ZDCVillageWizard>& type);
    friend TypeAccess;
};
