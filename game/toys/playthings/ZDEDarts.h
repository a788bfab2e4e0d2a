#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

/// A dart. Moved fast it enters no socket; in the air it sticks in a board, which is a collider on the layer Water
/// with "Darts" in its name.
class ZDEDarts : public ZDInteractive {
public:
    ZDSocketTag removeSocket, socketTagProperties;  // stored only

    bool ShouldIgnoreSocket(ZDSocket* socket);

protected:
    void Wake() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnAir(Object* sender) override;

private:
    bool hasBeenRemoved = false;  // has been in the air
    Vec2 last, vel;               // while held: its place, and its way in the last frame

    static void Describe(TypeBuilder<ZDEDarts>& type);
    friend TypeAccess;
};
