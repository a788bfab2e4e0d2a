#pragma once
#include "game/core/objects/ZDInteractive.h"

/// The box that a wrapping desk hands out. A tap opens it: the gift is left in its place, and the box goes back.
class WrappedGift : public ZDInteractive {
public:
    Ref<SceneObject> openEffect;  // a blueprint
    Ref<AudioClip> openSound;

protected:
    void OnTapped(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<WrappedGift>& type);
    friend TypeAccess;
};
