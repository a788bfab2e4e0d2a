#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDEInstantiateParticleSystem;
class ZDSocket;

/// A water pistol that squirts when it is put into a hand, but not for the hand that it starts in.
class ZDEWaterpistol : public ZDInteractive {
public:
    Ref<Sprite> holdSprite, restSprite;
    Ref<ZDEInstantiateParticleSystem> particle;

    void Squirt();

protected:
    void Start() override;
    void OnAir(Object*) override { Show(restSprite); }
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object*, Vec2) override { Show(holdSprite); }
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object*, ZDSocket*) override { Show(restSprite); }

private:
    bool fload = true;  // it started in a socket, and no hand has received it since

    void Show(Sprite* sprite);

    static void Describe(TypeBuilder<ZDEWaterpistol>& type);
    friend TypeAccess;
};
