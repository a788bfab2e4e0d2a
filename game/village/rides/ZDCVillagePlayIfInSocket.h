#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDEObjectAnimation;
class ZDSocket;

/// A tap plays the object's frame animation, but only while all its sockets are filled. From its last frame it
/// always plays back. What fills a socket may cover the object, so a tap on that counts too.
class ZDCVillagePlayIfInSocket : public ZDBehaviour {
public:
    std::vector<Ref<ZDSocket>> sockets;

protected:
    void Start() override;

private:
    Ref<ZDEObjectAnimation> anim;

    void HandlePointerDown(Object* sender, Vec2 position);
    void ListenTo(Object* sender, ZDDraggableObject* filling);
    void Leave(Object* sender, ZDDraggableObject* filling);

    static void Describe(TypeBuilder<ZDCVillagePlayIfInSocket>& type);
    friend TypeAccess;
};
