#pragma once
#include <vector>
#include "engine/core/math/Vec2.h"
#include "engine/physics/ColliderLock.h"
#include "engine/scene/RoutineHandle.h"
#include "game/kit/Voice.h"
#include "game/saving/statics/StaticSaverBase.h"

class ZDClickableObject;

/// A waterfall that a tap starts and stops. Saves keep one byte: whether it runs. After a load it falls in anew,
/// without its sounds.
class ZDCFairyWaterFallAnimation : public StaticSaverBase {
public:
    bool isOn = false;
    Ref<SpriteRenderer> waterFall;     // see `WaterWipe`
    Ref<ParticleSystem> waterFallEnd;  // the splash on the water's edge
    std::vector<Ref<Sprite>> waterfallSprites;
    float animationWait = 0.17f;  // for each of them
    Vec2 minMaxY;                 // foot and top of the fall, in the world
    Ref<ZDClickableObject> zdc;
    Ref<AudioClip> sound1, sound2, sound3;  // start, stop, the loop of running water

protected:
    void Start() override;
    void Save(USerializer& serializer, SerializerOutput& output) override;
    void Load(USerializer& serializer, SerializerInput& input) override;

private:
    Kit::Voice ac1, ac2, ac3;
    RoutineHandle switching;
    std::vector<ColliderLock> locks;

    void ZDC_OnPointerDown(Object* sender, Vec2 position);
    void ZDSharing_OnAfterLoad();
    void SetBoxColliders(bool value);
    void Switch();
    Routine WaterFallAnimation();
    Routine WaterFallFade();
    Routine DisableWaterFallSound();

    static void Describe(TypeBuilder<ZDCFairyWaterFallAnimation>& type);
    friend TypeAccess;
};
