#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

class ZDSocket;

/// A magazine: shut in the finger, open in a doll's hand, and flat on the ground, a shelf or a cabinet.
class ZDEMagazine : public ZDInteractive {
public:
    Ref<Sprite> inHandSprite, onGroundSprite, dragSprite;
    ZDSocketTag shelf, cabinet;

protected:
    void OnPointerDown(Object*, Vec2) override { Show(dragSprite); }
    void OnRemovedFromSocket(Object*, ZDSocket*) override { Show(dragSprite); }
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnGroundDroped(Object*, const Collision&) override { LieDown(); }
    void OnGroundPlaced(Object*, Collider*) override { LieDown(); }

private:
    void Show(Sprite* sprite);
    void LieDown();

    static void Describe(TypeBuilder<ZDEMagazine>& type);
    friend TypeAccess;
};
