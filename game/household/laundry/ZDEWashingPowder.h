#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A box of powder or a bottle of softener. Over a tray it snaps into place, tilts and pours; the tray's level is
/// raised by the machine. It tilts only where a `ZDEWashingMachineGrandparents` stands below the tray's grandparent.
class ZDEWashingPowder : public ZDBehaviour {
public:
    enum class item : int32_t { powder = 0, softener = 1 };

    float rotateZ = 45;
    Ref<SpriteRenderer> cap;
    bool disableCap = false;  // hides it while it pours
    ZDSocketTag overSocket;   // the tray's type, where the box hangs, and the loop of pouring
    Ref<ZDEInstantiateParticleSystem> ps;
    float duration = 5;       // of `StopFilling`
    float fillSpeed = 0.01f;  // added to the level each time that the tray reports the box
    item type = item::powder;

    void StopFilling();  // ends the pouring after `duration`, until the box is picked up again
    void PlayAudio() { ac.Loop(*this, overSocket.enterClip); }
    void StopAudio() { ac.Stop(); }

protected:
    void Start() override;

private:
    Ref<ZDDraggableObject> draggable;
    Kit::Voice ac;
    bool ignore = false;
    bool isPouring = false;
    bool doIt = false;  // the finger has moved since it last began to pour

    void HandlePointerDown(Object* sender, Vec2 position);
    void HandlePointerDrag(Object* sender, Vec2 position);
    void HandlePointerUp(Object* sender, Vec2 position);
    void HandleOverSocketHold(Object* sender, ZDSocket* socket);
    void HandleOverSocketExit(Object* sender, ZDSocket* socket);
    void Pour(bool pours);
    Routine YStopFilling();

    static void Describe(TypeBuilder<ZDEWashingPowder>& type);
    friend TypeAccess;
};
