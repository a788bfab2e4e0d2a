#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A perfume bottle that puffs about every 1.6 seconds while it is held over a doll's outfit.
class ZDEHotelPerfume : public ZDInteractive {
public:
    Ref<AudioClip> perfumeSound;

    void OnHover(ZDSocket* socket);

protected:
    void Start() override;
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;

private:
    Ref<ParticleSystem> particle;
    bool alreadyCalled = false;  // the last puff is not long ago

    void Repeat();
    void ResetState();

    static void Describe(TypeBuilder<ZDEHotelPerfume>& type);
    friend TypeAccess;
};
