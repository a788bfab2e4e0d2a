#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDECharacterController;

/// Says which dolls something is for. On a socket, other dolls cannot get in; on a thing, they cannot hold or wear it.
class ZDEAllowCharacter : public ZDBehaviour {
public:
    bool adultMale = false, adultFemale = false;
    bool teenMale = false, teenFemale = false;
    bool kidMale = false, kidFemale = false;
    bool baby = false;

    // True refuses.
    bool IgnoreDraggable(ZDDraggableObject* thing, Vec2 position);
    bool IgnoreSocket(ZDSocket* region);
    bool IgnoreCharacter(const ZDECharacterController* doll) const;  // false for none

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;
    Ref<ZDDraggableObject> draggable;

    static void Describe(TypeBuilder<ZDEAllowCharacter>& type);
    friend TypeAccess;
};
