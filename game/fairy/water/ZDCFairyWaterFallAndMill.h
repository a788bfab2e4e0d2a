#pragma once
#include <vector>
#include "engine/core/math/Vec2.h"
#include "engine/physics/ColliderLock.h"
#include "engine/scene/RoutineHandle.h"
#include "game/kit/Voice.h"
#include "game/saving/statics/StaticSaverBase.h"

class SerializerInput;
class SerializerOutput;
class USerializer;
class ZDClickableObject;

/// A waterfall that a tap starts and stops, and the mill wheel that it drives. Saves keep one byte: whether it runs.
/// After a load it falls in anew, without its sounds.
class ZDCFairyWaterFallAndMill : public StaticSaverBase {
public:
    bool isOn = false;
    Ref<SpriteRenderer> waterFall;  // see `WaterWipe`
    std::vector<Ref<Sprite>> waterfallSprites;
    float animationWait = 0.17f;    // for each of them
    Ref<AudioClip> sound1, sound2;  // loops of the water and of the mill
    Ref<ZDClickableObject> dhc;
    Ref<ParticleSystem> bubbles;
    Ref<Transform> waterWheel;
    Ref<ParticleSystem> waterFallEnd;  // the splash on the water's edge
    Vec2 minMaxY;                      // foot and top of the fall, in the world

protected:
    void Start() override;
    void Save(USerializer& serializer, SerializerOutput& output) override;
    void Load(USerializer& serializer, SerializerInput& input) override;

private:
    RoutineHandle waterAnimation, waterWheelAnimation, millSound;
    Kit::Voice ac1, ac2;
    std::vector<ColliderLock> locks;

    void ZDC_OnPointerDown(Object* sender, Vec2 position);
    void ZDSharing_OnAfterLoad();
    void SetBoxColliders(bool value);
    void Replace(RoutineHandle& running, Routine next);
    void TurnWheelTo(float angle);
    float WheelAngle() const;

    Routine WaterFallAnimation();
    Routine WaterFallFadeIn();
    Routine WaterFallFadeOut();
    Routine PlaySound2();
    Routine WaterWheelRotation();
    Routine StopWheelRotation();

    static void Describe(TypeBuilder<ZDCFairyWaterFallAndMill>& type);
    friend TypeAccess;
};
