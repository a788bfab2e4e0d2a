#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

/// On a one-shot effect: plays its sound, and destroys the object when its longest system has run its duration.
class DestroyParticle : public Component {
public:
    Ref<AudioClip> sound;
    bool loop = false;  // of the sound

    void DestoryMe();  // early: the particles get half a second to run out
    void DestroyThis();

protected:
    void OnEnabled() override;

private:
    Kit::Voice aud;

    static void Describe(TypeBuilder<DestroyParticle>& type);
    friend TypeAccess;
};
