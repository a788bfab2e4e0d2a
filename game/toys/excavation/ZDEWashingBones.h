#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A tub with a tray that one tap lowers into the water and the next lifts out. A bone in it is washed while it is
/// down.
class ZDEWashingBones : public ZDInteractive {
public:
    Ref<ZDSocket> socket;
    Ref<Transform> animationTr;                    // each tap switches all sprites below it over
    Ref<Transform> firstPosition, secondPosition;  // of the socket: in the water, out of it

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    bool inWater = false;  // saved, as are the pictures and the socket's place

    void HandleSocketReceive(Object* sender, ZDDraggableObject* draggable);
    void HandleSocketRemove(Object* sender, ZDDraggableObject* draggable);
    void Wash(ZDDraggableObject* draggable, bool washes);

    static void Describe(TypeBuilder<ZDEWashingBones>& type);
    friend TypeAccess;
};
