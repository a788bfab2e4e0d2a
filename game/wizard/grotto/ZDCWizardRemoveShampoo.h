#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;

/// On a socket: rinses the foam out of the hair of a doll that is put there.
class ZDCWizardRemoveShampoo : public ZDBehaviour {
protected:
    void Start() override;

private:
    void Socket_OnReceivedObject(Object* sender, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<ZDCWizardRemoveShampoo>& type);
    friend TypeAccess;
};
