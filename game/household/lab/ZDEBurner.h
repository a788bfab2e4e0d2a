#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/Voice.h"

class ZDClickableObject;

/// A burner to carry about, with a switch. Lit under a `ZDEStand` that holds something, it makes that burst after
/// 3 seconds.
class ZDEBurner : public ZDBehaviour {
public:
    ZDSocketTag underSocket;              // the type of a stand's lower socket
    Ref<ZDClickableObject> burnerSwitch;  // each picture below it is shown either while on or while off
    Ref<AudioClip> onSound, fireLoopSound;
    bool isOn = false;

    void HandleTurningOnOff(Object* sender, Vec2 position);
    void SwitchSprites();

protected:
    void Start() override;
    void OnEnabled() override;

private:
    Ref<ZDDraggableObject> dho;
    Kit::Voice fireAc;

    void HandleSentAway(Object* sender);
    void UpdateFlameSound();

    static void Describe(TypeBuilder<ZDEBurner>& type);
    friend TypeAccess;
};
