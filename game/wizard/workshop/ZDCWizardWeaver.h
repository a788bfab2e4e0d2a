#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;
class ZDSocket;

/// Prepares a loom: its lever begins in the off position. The weaving is the business of the loom's state machine.
class ZDCWizardWeaver : public ZDBehaviour {
public:
    Ref<ZDSocket> itemsSocket;  // found at the start
    Ref<ZDClickableObject> offLever, onLever;

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<ZDCWizardWeaver>& type);
    friend TypeAccess;
};
