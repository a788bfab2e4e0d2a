#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDEObjectAnimation;
class ZDSocket;

/// A tap plays the object's frame animation, but only while all its sockets are filled. From its last frame it
/// always plays back.
class ZDCVillagePlayIfInSocket : public ZDBehaviour {
public:
    std::vector<Ref<ZDSocket>> sockets;

protected:
    void Start() override;

private:
    Ref<ZDEObjectAnimation> anim;

    void HandlePointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCVillagePlayIfInSocket>& type);
    friend TypeAccess;
};
