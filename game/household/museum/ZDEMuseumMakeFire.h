#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/SensitiveType.h"
#include "game/kit/Voice.h"

class ZDEFire;

/// The plank on which fire is made: a second after the last piece is laid on it, it burns. Only then does it fit
/// the fire place of `ZDECookHam`, which keeps the fire and sends the plank back.
class ZDEMuseumMakeFire : public ZDBehaviour {
public:
    Ref<ZDSocket> sock;  // its own, with a target for each kind of piece
    int nrOfObjects = 0;
    bool isOn = false;
    bool hasBeenDestroyed = false;  // has given up its fire, and was not laid anew since
    Ref<AudioClip> startingFireSound, intoSocketSound;
    SensitiveType socketTag;  // sockets of this type take it however it is laid
    Ref<ZDEFire> fire;

    void FetchFire();                 // onto the plank, burning or not; another one while it roasts a ham
    bool FireIsOn(ZDSocket* socket);  // a veto: true refuses
    static bool HasSimpleSensitiveTarget(ZDSocket* socket);

protected:
    void Wake() override;
    void Start() override;

private:
    Ref<ZDDraggableObject> draggable;
    Kit::Voice ac, ac2;

    void HandleReceived(Object* socket, ZDDraggableObject* piece);
    void HandleRemoved(Object* socket, ZDDraggableObject* piece);
    void HandleDiscarded(Object* socket, ZDDraggableObject* piece);
    void HandleLeavesPlay(Object* sender);
    void Light();
    void PutOwnFireOut();
    Routine YLight();

    static void Describe(TypeBuilder<ZDEMuseumMakeFire>& type);
    friend TypeAccess;
};
