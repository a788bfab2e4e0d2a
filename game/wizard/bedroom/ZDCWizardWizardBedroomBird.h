#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

struct RoomInformations;

/// A bird that glides round the bedroom from point to point. Its first two children are its drawings, shown in turn.
/// It turns about before it heads for a point that has "rotate" in its name.
class ZDCWizardWizardBedroomBird : public ZDBehaviour {
public:
    std::vector<Ref<SceneObject>>
        pointsToFly;  // whoever enters the room finds it at the last one, and its round begins

    void CompleteFly();

protected:
    void Start() override;

private:
    Ref<SceneObject> child1, child2;
    int currentState = 0;  // the point after the one that it is heading for

    void HandleRoomChanged(RoomInformations* room);
    Routine FlyBird();
    void FlyPoints();

    static void Describe(TypeBuilder<ZDCWizardWizardBedroomBird>& type);
    friend TypeAccess;
};
