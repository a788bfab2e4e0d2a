#pragma once
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"

class ZDEDoor;

/// Stands on the socket inside an oven. With the door closed the socket is shut, and cooking food in it cooks.
class ZDEOven : public ZDBehaviour {
public:
    RComponent doorSceneObject;
    Ref<AudioClip> ovenWorkingSound;

protected:
    void Start() override;

private:
    Ref<ZDEDoor> door;
    Kit::Voice ovenWorkingSoundAc;
    Kit::TapLock foodLock;

    void HandleOnClosing(Object* sender);
    void HandleOnOpening(Object* sender);

    static void Describe(TypeBuilder<ZDEOven>& type);
    friend TypeAccess;
};
