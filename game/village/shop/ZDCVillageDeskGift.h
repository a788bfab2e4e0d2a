#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDClickSpawner;
class ZDDraggableObject;
class ZDSocket;

/// A wrapping desk: a tap packs what lies on it into a gift box from its spawner. It takes nothing that is alive or
/// holds other things, cups, bowls and piles apart.
class ZDCVillageDeskGift : public ZDBehaviour {
public:
    Ref<ZDSocket> socket;  // the desk top
    Ref<AudioClip> sound;

protected:
    void Start() override;

private:
    Ref<ZDClickSpawner> spawner;
    Ref<ZDDraggableObject> draggable;  // is being wrapped

    bool HandleIgnoreInterogations(ZDDraggableObject* thing, Vec2 position);
    bool Accepts(ZDSocket*, ZDDraggableObject* thing) { return !HandleIgnoreInterogations(thing, {}); }
    Ref<ZDDraggableObject> NextGift();
    void HandlePointerDown(Object* sender, Vec2 position);
    void HandleDraggableSpawned(Object* sender, ZDDraggableObject* box);

    static void Describe(TypeBuilder<ZDCVillageDeskGift>& type);
    friend TypeAccess;
};
