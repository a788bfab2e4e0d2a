#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDHoverTag.h"
#include "game/core/sockets/ZDSocketTag.h"

class ZDHovering;
class ZDSocket;

/// Takes one bite of the fried egg on a plate at each visit there, and gives it to the next mouth.
class ZDEFork : public ZDInteractive {
public:
    Ref<Transform> egg;  // the bite on the fork
    ZDSocketTag plateSocket;
    ZDHoverTag charMouthHover, petMouthHover;
    Delegate OnBiteEaten;  // for a sound

protected:
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;

private:
    Ref<ZDSocket> lastSock;  // the plate of this visit

    void EatingEgg();
    void EndVisit();

    static void Describe(TypeBuilder<ZDEFork>& type);
    friend TypeAccess;
};
