#pragma once
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"

class ZDEInstantiateParticleSystem;

/// A small cloud that drifts to and fro indoors. It answers every spilt potion, with lightning and rain by turns.
class ZDCWizardMagicCloud : public ZDBehaviour {
public:
    Vec2 xLimits{0, 0};  // the left and right end of its drift, in its parent
    Ref<SpriteRenderer> lightingSr;
    std::vector<RSceneObject> potions;  // whose breaking it answers
    std::vector<Ref<Sprite>> lightingSprites;
    bool doRain = false;  // which answer comes next
    Ref<ZDEInstantiateParticleSystem> rainPsPos;
    Ref<AudioClip> tapSound, rainSound, lightningSound;

    void PotionBroke();

protected:
    void Wake() override;
    void Start() override;

private:
    bool lightingIsOn = false;
    Vec3 restingScale;
    Kit::TapLock bouncing;

    void AfterLoad();
    void HandlePotionBroke(Object*) { PotionBroke(); }
    void HandlePointerDown(Object* sender, Vec2 position);
    Routine Lighting();
    void EndLighting();
    void StopPs();
    void CloudMovement();
    void MovementEnded();
    void EnableBc2d() { bouncing = {}; }
    void Rest();

    static void Describe(TypeBuilder<ZDCWizardMagicCloud>& type);
    friend TypeAccess;
};
