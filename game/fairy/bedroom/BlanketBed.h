#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// A bed whose blanket covers whoever lies in it, and shows half see-through while a sleeper is held over it.
class BlanketBed : public ZDBehaviour {
public:
    Ref<SpriteRenderer> blanket;
    Ref<ZDSocket> socket;

protected:
    void Start() override;

    virtual void ShowBlanket(bool shown, float alpha);
    virtual void Socket_OnReceivedObject(Object* sender, ZDDraggableObject* draggable);

private:
    void Socket_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void Socket_OnDraggableEnterOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void Socket_OnDraggableExitOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position);

    static void Describe(TypeBuilder<BlanketBed>& type);
    friend TypeAccess;
};
