#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// A cart with a horse. Put down in a floor area, it trots to the right until that ends.
class ZDEChariot : public ZDInteractive {
public:
    Ref<AudioClip> movingSound;
    bool soundIsOn = false;
    Ref<Transform> front;            // it stays put when this point lies in something that repels
    float animSpeed = 0;             // seconds for each frame
    Ref<Transform> animationTransf;  // its children are the frames

protected:
    void Start() override;
    void OnEnabled() override;
    void OnGroundDroped(Object* sender, const Collision& collision) override;
    void OnGroundPlaced(Object* sender, Collider* surface) override;

private:
    Kit::Voice ac;
    int curr = 0;  // the frame that is shown

    Routine YTrot(Ref<Collider> ground);
    bool StandsAgainstObstacle() const;
    void ShowFrame(int frame);
    void Halt();
    void Rest();

    static void Describe(TypeBuilder<ZDEChariot>& type);
    friend TypeAccess;
};
