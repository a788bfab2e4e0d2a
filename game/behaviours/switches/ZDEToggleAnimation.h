#pragma once
#include <string>
#include "game/core/objects/ZDBehaviour.h"

/// Each press on the object's clickable plays the other of two animator states, with a sound for each.
class ZDEToggleAnimation : public ZDBehaviour {
public:
    bool closed = true;
    Ref<Animator> Anim;                          // none: the object's own
    std::string AnimationName1, AnimationName2;  // opening, closing
    bool loopTheSound = false;                   // stored only
    Ref<AudioClip> sound1, sound2;

    void HandlePointerClick(Object* sender, Vec2 position);

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<ZDEToggleAnimation>& type);
    friend TypeAccess;
};
