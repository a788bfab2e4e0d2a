#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// A seat in which a doll drops the things that its hands hold, and that makes a rude noise now and then while it is
/// taken.
class ZDCWizardDiscardObjectsFromHand : public ZDBehaviour {
public:
    Ref<AudioClip> fartSound;

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;

    void Socket_OnReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void Socket_OnRemovedObject(Object*, ZDDraggableObject*) { StopRoutines(); }
    Routine Fart();

    static void Describe(TypeBuilder<ZDCWizardDiscardObjectsFromHand>& type);
    friend TypeAccess;
};
