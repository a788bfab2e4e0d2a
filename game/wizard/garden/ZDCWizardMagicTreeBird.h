#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Rest.h"
#include "game/kit/TapLock.h"

class ZDEInstantiateParticleSystem;

/// A little tree that shakes its leaves now and then. A tap turns it into a bird, which flaps on the spot for some
/// seconds and turns back. The first effect below it is the light of both changes.
class ZDCWizardMagicTreeBird : public ZDBehaviour {
public:
    Ref<SceneObject> tree;                 // its first child shakes
    Ref<SceneObject> bird;                 // bobs between its own height and 0.7
    int clickCount = 0;                    // stored only
    std::vector<Ref<Sprite>> birdSprites;  // at rest, then the three of a stroke
    Ref<ZDEInstantiateParticleSystem> psPosLeaves;
    Ref<AudioClip> transformSound, shakeSound;

    // Steps that timers and tweens call by name.
    void TreeShake();
    void EnableBc2d();
    void CallTransformToBird();
    void BirdMovement();
    void CallStateChange();
    void CallTransformToTree();

protected:
    void Start() override;

private:
    Ref<ZDEInstantiateParticleSystem> psPosLight;
    Ref<SpriteRenderer> birdSr;
    double startedTime = 0;  // of the bird's flight
    Kit::TapLock busy;
    Kit::Pose birdAtRest, crownAtRest;

    void Rest();
    void ShakeLater();
    void ShrinkAway(SceneObject* shape, void (ZDCWizardMagicTreeBird::*then)());
    void HandlePointerDown(Object* sender, Vec2 position);
    Routine YTransform(Ref<SceneObject> from, Ref<SceneObject> into, void (ZDCWizardMagicTreeBird::*then)());
    Routine TransformToTree();
    Routine BirdStateChange(bool goUp);

    static void Describe(TypeBuilder<ZDCWizardMagicTreeBird>& type);
    friend TypeAccess;
};
