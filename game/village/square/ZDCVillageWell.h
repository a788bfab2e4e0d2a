#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"

class ZDClickSpawner;
class ZDClickableObject;
class ZDDraggableObject;
class ZDEInstantiateParticleSystem;

/// A well whose crank lowers and raises a bucket. The first raise and every third after it bring something up. When
/// the well has given all it has, it takes back what it gave first, wherever that is.
class ZDCVillageWell : public ZDBehaviour {
public:
    std::vector<Ref<ZDDraggableObject>> spawnedObjects;  // oldest first; not saved, for they may lie in other rooms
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
    void HandleSpawnedObject(Object* sender, ZDDraggableObject* draggable);
    void FillBucket();
    void TakeBackOldest();
    Routine ChangeWallRoller();

    static void Describe(TypeBuilder<ZDCVillageWell>& type);
    friend TypeAccess;
};
