#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

/// One of the owl's wings. Its first child shows it folded, its second spread.
class ZDCTwinsRoomOwlArms : public ZDBehaviour {
public:
    Ref<AudioClip> ownClappingLoop;
    bool isRightArm = false;

    void Fly();
    void RotateBack();

protected:
    void Start() override;

private:
    Kit::Voice ac;
    Ref<SceneObject> down, up;

    void Spread(bool isSpread);

    static void Describe(TypeBuilder<ZDCTwinsRoomOwlArms>& type);
    friend TypeAccess;
};
