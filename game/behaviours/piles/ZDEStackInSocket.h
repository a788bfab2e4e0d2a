#pragma once
#include "game/core/objects/ZDInteractive.h"

struct IDish;

/// On a socket such as a plate rack: a stackable that is dropped in joins the pile there instead of being
/// received on its own, and the food on plates leaves play. Refused are piles of another kind, and what
/// is too much for the one that lies there.
class ZDEStackInSocket : public ZDInteractive {
public:
    bool socketAnimation = false;  // whether the rack moves things into place

    bool IgnoreObject(ZDDraggableObject* draggable, Vec2 position);
    void OnBeforeReceive(Object* sender, ZDDraggableObject* draggable);
    void EmptyPlates(ZDDraggableObject* draggable);  // that one, and the pile here if it has changed
    static void EmptyPlate(IDish* plate);

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;
    int oldStack = 0;  // members of the pile when it was last cleared

    static void Describe(TypeBuilder<ZDEStackInSocket>& type);
    friend TypeAccess;
};
