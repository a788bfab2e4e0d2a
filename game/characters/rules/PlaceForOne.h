#pragma once
#include "game/core/sockets/ZDResponse.h"

/// Stands on a place where a machine does something for one doll. Who is put there gets the place, and who had it hops
/// out beside it: in front of each other, a child would take one for the other.
class PlaceForOne : public ZDResponse {
protected:
    void Wake() override;
    void OnDiscardObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    Routine YHopAside(Ref<ZDDraggableObject> doll);

    static void Describe(TypeBuilder<PlaceForOne>& type);
    friend TypeAccess;
};
