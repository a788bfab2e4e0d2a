#pragma once
#include "game/core/objects/ZDInteractive.h"

/// The box that a wrapping desk hands out. A tap opens it: the gift is left in its place, and the box goes back.
/// When the box goes back unopened, as from the fountain, the gift returns to where it came from.
class WrappedGift : public ZDInteractive {
public:
    Ref<SceneObject> openEffect;  // a blueprint
    Ref<AudioClip> openSound;

protected:
    void Start() override;
    void OnTapped(Object* sender, Vec2 position) override;

private:
    Ref<ZDDraggableObject> Gift() const;
    void HandleUnopened(Object* sender);

    static void Describe(TypeBuilder<WrappedGift>& type);
    friend TypeAccess;
};
