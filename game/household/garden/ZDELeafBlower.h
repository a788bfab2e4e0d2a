#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ISensitive;
class ZDEInstantiateParticleSystem;

/// Runs while it is held, facing the middle of the screen. A leaf pile at its nozzle shrinks, and grows back
/// afterwards. A pile is a region with "leafpile" in its name; its children are its stages, the smallest first.
class ZDELeafBlower : public ZDInteractive {
public:
    Ref<SceneObject> targetPoint;
    float castRadius = 0;
    Ref<SceneObject> working;  // shown while it runs
    Ref<AudioClip> audioClip;
    Ref<ZDEInstantiateParticleSystem> airPart, leafPart;
    float blowAwayLeafpile = 1, regenerateLeafpile = 3;  // seconds for each stage

    void ApplyInHand(bool active);
    void ApplyOver(ISensitive* pile);  // none ends the blowing
    static void Mirror(Transform& part, bool mirror);

protected:
    void Start() override;
    void OnPointerUp(Object*, Vec2) override { ApplyInHand(false); }
    void OnPointerDown(Object*, Vec2) override { ApplyInHand(true); }
    void OnPointerHold(Object* sender, Vec2 position) override;

private:
    Kit::Voice audioController;
    Ref<Transform> leafpile;  // is being blown

    void FaceMiddle();
    Ref<ISensitive> FindPile();
    Routine IE_HoldingOver();
    Routine RegeneratePile(Ref<Transform> pile);

    static void Describe(TypeBuilder<ZDELeafBlower>& type);
    friend TypeAccess;
};
