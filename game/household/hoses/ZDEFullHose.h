#pragma once
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

/// A nozzle that begins to spray when it is taken, stays inside a rectangle and returns to its holder when it is
/// let go. Ending the spray is left to a listener of the release.
class ZDEFullHose : public ZDInteractive {
public:
    Ref<Transform> maxPoints, minPoints;  // corners of the rectangle
    ZDSocketTag hoseSocketTag;
    Ref<ParticleSystem> ps;  // none: the first one below, as a saved nozzle needs it
    RComponent hoseSocket;   // the holder's transform

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDEFullHose>& type);
    friend TypeAccess;
};
