#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickableObject;
class ZDEInstantiateParticleSystem;

/// A fire that a tap puts out and lights. It always starts burning, but crackles only once it has been lit by hand.
class ZDCFire : public ZDBehaviour {
public:
    bool isFireOn = true;
    Ref<ZDClickableObject> fireClickable;
    Ref<ZDEInstantiateParticleSystem> particleSystem;  // has to play from the start
    Ref<AudioClip> kingsRoomCampFire;

protected:
    void Start() override;

private:
    Kit::Voice crackle;

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCFire>& type);
    friend TypeAccess;
};
