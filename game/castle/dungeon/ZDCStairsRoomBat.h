#pragma once
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"
#include "game/core/handles/RefCounter.h"

class ZDCStairsRoomChangeButton;
class ZDCStairsRooomButterfly;
class ZDEInstantiateParticleSystem;

/// A bat that flies from one corner of `poly` to another, and becomes a butterfly when the switch says so. A tap sends
/// it home to the window, 5 above its parent, where it sits until the next press of the switch.
class ZDCStairsRoomBat : public Component {
public:
    Ref<ZDCStairsRoomChangeButton> changeButton;
    Ref<ZDCStairsRooomButterfly> butterFly;
    Ref<Sprite> batBody, butterflyBody;
    Ref<SceneObject> wings, butterfly;  // the wings of either look
    Ref<AudioClip> hallwayPoofEfect, stairsBatClick;
    Ref<SceneObject> leftWing, rightWing;
    Ref<PolygonCollider> poly;
    Ref<BoxCollider> darkWindowBc2d;          // with `ZDCStairsRoomBats`
    Ref<ZDEInstantiateParticleSystem> butPs;  // beside the bat, so that the puff stays where it vanished

    void BatFly();
    void ButterFlyFly();

protected:
    void Start() override;

private:
    RoutineHandle myRoutine;
    RefCounter::Handle rest;

    void Click_OnPointerDown(Object* sender, Vec2 position);
    void checkState();
    void GetPath();
    void Wait();
    void Rest();
    Routine WaitFor(float time);
    Routine YPuff();
    void SetPos();
    void StopWings();

    static void Describe(TypeBuilder<ZDCStairsRoomBat>& type);
    friend TypeAccess;
};
