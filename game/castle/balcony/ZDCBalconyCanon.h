#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"

class ZDEInstantiateParticleSystem;

/// A cannon that recoils at a tap and then fires six fireworks, one by one and all together. It ignores taps meanwhile.
class ZDCBalconyCanon : public Component {
public:
    Ref<AudioClip> aCCannonShot;
    std::vector<Ref<ZDEInstantiateParticleSystem>> FireWork;
    Ref<SceneObject> thisCanon;  // the barrel; it rests at this object's own place
    Ref<ZDEInstantiateParticleSystem> shootEffect;

protected:
    void Start() override;

private:
    RoutineHandle show;

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);
    Routine PlayingAnimation();
    void MoveBarrel(float offset, float seconds);

    static void Describe(TypeBuilder<ZDCBalconyCanon>& type);
    friend TypeAccess;
};
