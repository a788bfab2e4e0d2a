#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDEPetController;
class ZDSocket;

/// Beside a socket: a pet that is put there slips through to the shelf, from where it can be taken into any room.
/// Saves do not keep the shelf, so in the file the pets that still wait there stand on the doormat.
class PetFlap : public ZDBehaviour {
public:
    Vec2 doormat;  // a place on the floor, counted from here
    Event<> OnSlippedThrough;

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;
    std::vector<Ref<ZDEPetController>> sent;

    void Received(Object* sender, ZDDraggableObject* thing);
    Routine YSlipThrough(Ref<ZDEPetController> pet);
    void CallPetsBack();
    void SendPetsAgain();

    static void Describe(TypeBuilder<PetFlap>& type);
    friend TypeAccess;
};
