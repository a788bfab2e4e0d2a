#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// Every seat for one has a cushion of its own, so that toys can sit where dolls do. It is there for as long as nobody
/// has the seat: what lies on it when somebody sits down falls before the seat, and rolls aside if need be.
class Cushion : public ZDBehaviour {
public:
    static void GiveTo(ZDSocket& seat);  // unless a save has brought it

protected:
    void Start() override;

private:
    Ref<ZDSocket> seat;

    void FitToPicture();
    void GoAlong(Object* sender, Vec2 position);
    void BeThere(Object* sender, ZDDraggableObject* sitter);
    void MakeRoom(Object* sender, ZDDraggableObject* sitter);

    static void Describe(TypeBuilder<Cushion>& type);
    friend TypeAccess;
};
