#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/Voice.h"

class ZDSocket;

/// A shaker that sprinkles while it is held over a socket of its type with something in it.
class ZDESaltAndPepper : public ZDInteractive {
public:
    ZDSocketTag sock;
    Ref<ParticleSystem> saltPepperPs;  // none: the first one below, as a saved shaker needs it
    Ref<AudioClip> saltingorpepperingSound;

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;

private:
    bool alreadyCalled = false;  // it sprinkles
    Kit::Voice soundAc{Kit::Voice::Heard::Everywhere};

    void StopSprinkling();

    static void Describe(TypeBuilder<ZDESaltAndPepper>& type);
    friend TypeAccess;
};
