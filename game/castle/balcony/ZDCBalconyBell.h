#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

/// A bell that swings and rings from one tap to the next.
class ZDCBalconyBell : public Component {
public:
    Ref<AudioClip> aCBells;
    Ref<SceneObject> ballObject, bell;  // the clapper, and what swings around it

protected:
    void Start() override;

private:
    Kit::Voice audioController;
    Vec3 ballPosition;  // where the clapper rests
    bool isPlaying = false;

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);
    void BellAnimation();
    void BellAnimationReturn();

    static void Describe(TypeBuilder<ZDCBalconyBell>& type);
    friend TypeAccess;
};
