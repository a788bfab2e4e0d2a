#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/Voice.h"

class ZDClickableObject;

/// A wind-up duck, drawn looking left. In the water its switch lets it swim to and fro between the edges of the
/// collider that it finds on the water's layer. It waits under a finger.
class ZDEDuck : public ZDBehaviour {
public:
    Ref<AudioClip> duckSound;
    Ref<Transform> targetPoint;       // stored only
    Ref<ZDClickableObject> switcher;  // has an animator with the states "On" and "Default"
    ZDSocketTag sock;                 // the type of the water's socket

protected:
    void Start() override;

private:
    bool isOn = false;
    Kit::Voice duckSoundAc;

    bool IsInWater() const;
    void HandleSwitcher(Object* sender, Vec2 position);
    void HandleRemovedFromSocket(Object* sender, ZDSocket* socket);
    void HandleDuckMouseDown(Object*, Vec2) {}  // a press on the duck itself changes nothing
    void Switch(bool on);
    void Swim();
    Routine YMove(float minX, float maxX);

    static void Describe(TypeBuilder<ZDEDuck>& type);
    friend TypeAccess;
};
