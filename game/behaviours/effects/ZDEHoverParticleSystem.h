#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

class ZDEInstantiateParticleSystem;

/// Plays the effect below a carried thing while it is dragged over a socket of a listed type.
class ZDEHoverParticleSystem : public ZDInteractive {
public:
    std::vector<SensitiveType> mySockets;

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketDrag(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDEInstantiateParticleSystem> myPs;

    static void Describe(TypeBuilder<ZDEHoverParticleSystem>& type);
    friend TypeAccess;
};
