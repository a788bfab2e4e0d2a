#pragma once
#include "game/core/objects/ZDBehaviour.h"

struct RoomInformations;

/// Swings a button in, and lets it breathe between the sizes 0.6 and 0.7 for as long as the title room is shown.
class ZDCVelmiraMainButtonAnimation : public ZDBehaviour {
public:
    void ScaleUp();  // breathes out, in spite of its name
    void ScaleDown();

protected:
    void Start() override;

private:
    void Breathe(float size, void (ZDCVelmiraMainButtonAnimation::*next)());
    void ZDCameraManager_Instance_onRoomChanged(RoomInformations* info);
    Routine StartAnimation();

    static void Describe(TypeBuilder<ZDCVelmiraMainButtonAnimation>& type);
    friend TypeAccess;
};
