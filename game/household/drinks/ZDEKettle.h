#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDHoverTag.h"

class ZDHovering;

/// Pours coffee while it is held with its spout over a cup that is not full. Its first child, the body, then tilts and
/// stands beside the cup; the spout is no part of it, so it stays with the finger.
class ZDEKettle : public ZDInteractive {
public:
    ZDHoverTag hov;              // the filling region of cups
    Ref<Transform> targetPoint;  // the spout
    Vec3 rotatePoint;            // angles of the pouring body
    Ref<ParticleSystem> ps;
    Vec3 snapPosition;                       // of the pouring body, from the filling region
    Delegate OnStartPouring, OnStopPouring;  // for stream and sound

protected:
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;

private:
    Ref<ZDHovering> sock;  // is being poured into

    Transform* Body() const;
    Ref<ZDHovering> RegionAtSpout();
    void PourInto(ZDHovering* region);

    static void Describe(TypeBuilder<ZDEKettle>& type);
    friend TypeAccess;
};
