#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"

class ZDCTwinsRoomFish;

/// A tap on the glass startles its fish.
class ZDCTwinsRoomFishTank : public ZDInteractive {
public:
    Ref<AudioClip> aquariumClick;
    std::vector<Ref<ZDCTwinsRoomFish>> fish;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCTwinsRoomFishTank>& type);
    friend TypeAccess;
};
