#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"

class ZDClickSpawner;
class ZDClickableObject;
class ZDEInstantiateParticleSystem;

/// A well whose crank lowers and raises a bucket. The first raise and every third after it bring something up.
class ZDCVillageWell : public ZDBehaviour {
public:
    Ref<AudioClip> goingDownSound, goingUpSound;
    Ref<ZDClickableObject> wheelClickable;
    Ref<SceneObject> bucket;
    Ref<SpriteRenderer> RollerSr;
    Ref<Sprite> roller01, roller02;
    Ref<ZDEInstantiateParticleSystem> partInst;  // the splash

    void AnimationHasEnded();

protected:
    void Start() override;

private:
    Ref<ZDClickSpawner> spawner;
    int spawnCount = 0;
    bool isDown = false;
    Kit::TapLock crankLock;

    void HandlePointerDown(Object* sender, Vec2 position);
    void FillBucket();
    Routine ChangeWallRoller();

    static void Describe(TypeBuilder<ZDCVillageWell>& type);
    friend TypeAccess;
};
