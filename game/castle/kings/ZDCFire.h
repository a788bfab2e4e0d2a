#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickableObject;
class ZDEInstantiateParticleSystem;

/// A fire that a tap puts out and lights. It begins burning, but crackles only once it has been lit by hand.
class ZDCFire : public ZDBehaviour, public IFixture {
public:
    bool isFireOn = true;
    Ref<ZDClickableObject> fireClickable;
    Ref<ZDEInstantiateParticleSystem> particleSystem;  // has to play from the start
    Ref<AudioClip> kingsRoomCampFire;

    int KeptState() const override { return isFireOn; }
    void TakeUpState(int) override { ClickableObject_OnPointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    Kit::Voice crackle;

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCFire>& type);
    friend TypeAccess;
};
