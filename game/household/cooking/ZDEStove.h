#pragma once
#include <string>
#include "game/core/objects/ZDInteractive.h"

class ZDDraggableObject;
class ZDSocket;

/// A stove that a press switches on and off. While it is on, eggs and other cooking food on its hob cook, in a pan too.
class ZDEStove : public ZDInteractive {
public:
    Ref<ZDSocket> stoveCont;                  // the hob
    Ref<Transform> stoveAnimation;            // has the animator of the flames
    std::string animButtonOff, animButtonOn;  // states of its own animator
    std::string animOnName, animOffName;      // states of the flames
    bool isOn = false;

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    void ShowState();
    void HandleStoveReceive(Object* socket, ZDDraggableObject* draggable);
    void HandleStoveRemove(Object* socket, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<ZDEStove>& type);
    friend TypeAccess;
};
