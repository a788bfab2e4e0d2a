#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// A mask that is heard breathing for three seconds after it was put on a doll's face.
class ZDEGasMaskSound : public ZDInteractive {
public:
    Ref<AudioClip> kvornSound;

    void DisableSound();

protected:
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Kit::Voice ac;

    static void Describe(TypeBuilder<ZDEGasMaskSound>& type);
    friend TypeAccess;
};
