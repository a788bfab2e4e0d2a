#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"

/// At a tap it shows its children one after the other, and then the first again.
class ZDCTwinsRoomBigFish : public ZDInteractive {
public:
    Ref<AudioClip> twinsroomFish;

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    std::vector<Ref<SceneObject>> goToActivate;
    bool canClick = true;

    Routine clickFish();

    static void Describe(TypeBuilder<ZDCTwinsRoomBigFish>& type);
    friend TypeAccess;
};
