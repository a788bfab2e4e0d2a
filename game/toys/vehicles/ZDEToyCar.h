#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEObjectAnimation;

/// A wind-up car. Put down on the floor, it drives to the right until the floor or the room ends.
class ZDEToyCar : public ZDInteractive {
public:
    Ref<ZDEObjectAnimation> anim;
    Ref<AudioClip> movingSound;

protected:
    void Start() override;
    void OnDisabled() override;
    void OnGroundDroped(Object* sender, const Collision& collision) override;
    void OnGroundPlaced(Object* sender, Collider* surface) override;

private:
    float offsetX = 0;  // its origin stops so far before the end
    Kit::Voice ac;

    void HandleDrop(Collider& ground);
    float EndOf(const Collider& floor) const;
    Routine YDrive(float targetX);
    void Stop();

    static void Describe(TypeBuilder<ZDEToyCar>& type);
    friend TypeAccess;
};
