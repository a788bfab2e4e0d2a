#pragma once
#include <span>
#include <vector>
#include "game/core/objects/IRequireOrderAndLayerUpdate.h"
#include "game/core/objects/ZDBehaviour.h"

struct RoomInformations;
class ZDDraggableObject;

/// A hose that sags from this object, the reel, to a nozzle. Near the reel it is drawn at a fixed depth, beyond
/// `cutRadius` at the nozzle's. Both lines draw in the reel's own space.
class ZDEHose : public ZDBehaviour {
public:
    Ref<LineRenderer> backLine, frontLine;
    float ysin = 0, xcos = 0, ampx = 0, ampy = 0;  // stored only
    float minPoint = 0;                            // the curve's middle control point stays above this local y
    SpriteLayer layerName{};
    int32_t layerOrder = 0;      // of the back line
    Ref<ZDDraggableObject> end;  // the nozzle
    float cutRadius = 1;
    float lineWidth = 0.5f;
    bool isFlowing = false;
    Ref<ParticleSystem> particle;  // the water; none: the first one below the nozzle, as a saved hose needs it

    std::vector<Vec3> Points() const;    // of the last curve, in the world
    virtual void MoveRope(Vec2 nozzle);  // from the reel
    void MoveRopeEnd(Vec2 position, bool kinematic);
    void SetParticle(int order);
    void SetParticle();
    void SetParticle(bool flow);
    /// A Bezier curve with `smoothness` points for each control point.
    static std::vector<Vec3> MakeSmoothCurve(std::span<const Vec2> controls, float smoothness);

protected:
    void Start() override;

private:
    std::vector<Vec3> points;

    void Follow();
    void SetUpLine(LineRenderer& line, int order) const;
    void HandleHold(Object*, Vec2) { Follow(); }
    void HandleRelease(Object* sender, Vec2 position);
    void FollowHome();
    Routine YFollowHome();
    bool RefusesRoom(RoomInformations*) { return true; }  // a hose does not reach next door
    void HandleRoomChanged(RoomInformations* room);
    Routine YFollowFall();

    static void Describe(TypeBuilder<ZDEHose>& type);
    friend TypeAccess;
};
