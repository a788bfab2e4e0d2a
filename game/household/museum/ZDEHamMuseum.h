#pragma once
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

class ZDEFoodItem;

/// A ham on display. It may be eaten, but once bitten it cannot be put back.
class ZDEHamMuseum : public ZDInteractive {
public:
    SensitiveType trashCan;
    RSceneObject hamSocket;  // its place on display

    bool HasBeenEaten() const;
    bool CanBePlacedBack(ZDSocket* socket);  // a veto: true refuses

protected:
    void Wake() override;
    void Start() override;

private:
    Ref<ZDEFoodItem> fi;

    static void Describe(TypeBuilder<ZDEHamMuseum>& type);
    friend TypeAccess;
};
