#pragma once
#include "game/core/objects/ZDDraggableObject.h"

/// A claw on a stick. While held it snatches one thing whose hover region it has a tag for; that region lies two
/// levels below the thing. The catch lies in the claw's socket, which tells nobody of it, until a finger takes it.
class ZDEObjectPicker : public ZDDraggableObject {
protected:
    void Start() override;

private:
    Ref<ZDSocket> grabSocket;

    void HandleHoverEnter(Object* sender, ZDHovering* hover);
    void Grab(SceneObject& thing);

    static void Describe(TypeBuilder<ZDEObjectPicker>& type);
    friend TypeAccess;
};
