#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A worm that dives at a tap and comes up again from any of its holes.
class ZDCWizardWorm : public ZDBehaviour {
public:
    std::vector<Vec3> upPos;  // the holes, in the world
    Ref<AudioClip> goDownSound, comeUpSound;
    float downPosOffset = 0.5582f;  // how far below a hole it hides

protected:
    void Start() override;

private:
    Vec3 currentUpPos;
    bool isDown = false;

    void HandlePointerDown(Object* sender, Vec2 position);
    Routine DoUp();
    Routine MoveWorm(Vec3 hole);
    Vec3 Below(Vec3 hole) const { return {hole.x, hole.y - downPosOffset, hole.z}; }
    void Rest();

    static void Describe(TypeBuilder<ZDCWizardWorm>& type);
    friend TypeAccess;
};
