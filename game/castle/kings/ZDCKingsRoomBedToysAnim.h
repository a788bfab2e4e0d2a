#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// One toy of the mobile: it bobs a little above the place where it started.
class ZDCKingsRoomBedToysAnim : public ZDBehaviour {
public:
    void PlayAnimation();
    void StopAnimation();

protected:
    void Start() override;

private:
    Vec3 initialPosition;

    static void Describe(TypeBuilder<ZDCKingsRoomBedToysAnim>& type);
    friend TypeAccess;
};
