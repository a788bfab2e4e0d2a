#pragma once
#include <vector>
#include "engine/core/MethodCall.h"
#include "engine/core/math/Color.h"
#include "engine/physics/ColliderLock.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDClickSpawner;
class ZDDraggableObject;
class ZDEInstantiateParticleSystem;
class ZDSocket;

/// What the two lions share: gems of one colour earn a reward of that hue, which a spawner puts into the mouth.
class WizardLionStatue : public ZDBehaviour {
public:
    static constexpr float JawClosed = 3.6f, JawOpen = 2.45f;  // heights in the world
    static constexpr float OpeningTime = 10, ClosingTime = 1;

    Ref<ZDSocket> mouthSocket;       // below a sprite that has the sparkles below it
    Ref<SpriteRenderer> closedEyes;  // drawn over the open ones
    Ref<ZDClickSpawner> spawnerYellow, spawnerRed, spawnerBlue, spawnerGreen, spawnerPurple;

    void SetBoxColliders(bool value);  // false: no finger can take the gems

protected:
    void Start() override;
    virtual std::vector<Ref<ZDSocket>> GemSockets() const = 0;
    virtual SceneObject& Jaw() const = 0;
    virtual void ZDSharing_OnBeforeSave();

    bool MayReceive(ZDSocket* hole, ZDDraggableObject* gem);
    void HandleGemTaken(Object* sender, ZDDraggableObject* gem);
    static Ref<SpriteRenderer> PictureOf(const ZDDraggableObject* gem);
    static Color ColorOf(const ZDDraggableObject* gem);  // white for none
    int NumberOfGems() const;
    void DestroyGems();

    Ref<ZDClickSpawner> SpawnerFor(const Color& color) const;  // none for a hue between the five
    void GiveReward(const Color& color);
    bool HoldsReward() const;
    void DestroyRewards();
    void OpenMouth();  // until it is open, no finger can take the gems
    void CloseMouth(AudioClip* sound, Ease ease, const MethodCall& then = {});
    bool IsMouthOpen() const { return jawTarget < (JawOpen + JawClosed) / 2; }  // or opening
    Ref<ZDEInstantiateParticleSystem> MouthSparkles() const;

private:
    float jawTarget = JawClosed;  // where it is, or goes
    std::vector<ColliderLock> gemLocks;
    Color cheered;  // for gems of this colour, until all are out again: one in and out is no new deed

    static void Describe(TypeBuilder<WizardLionStatue>& type);
    friend TypeAccess;
};
