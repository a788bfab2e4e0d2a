#pragma once
#include "game/core/objects/ZDDraggableObject.h"
#include "game/kit/Voice.h"

/// A toy gun that flashes its line in a fixed rhythm while a finger holds it, and points outwards in either hand.
class ZDELaserGun : public ZDDraggableObject {
public:
    float visibleDuration = 0.1f;
    float startShootingAfter = 2;
    float fireInterval = 2;
    Ref<AudioClip> shootSound;

protected:
    bool isShowingLaser = false;
    Ref<LineRenderer> lineRenderer;  // on its own object; without one it never shoots

    void Start() override;

private:
    Kit::Voice shot;

    void HandlePress(Object* sender, Vec2 position);
    void HandleRelease(Object* sender, Vec2 position);
    void HandleReceived(Object* sender, ZDSocket* socket);
    void showLaser();
    void resetLaser();

    static void Describe(TypeBuilder<ZDELaserGun>& type);
    friend TypeAccess;
};
