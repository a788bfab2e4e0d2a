#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/toys/vehicles/RideOn.h"

class ZDECharacterController;

/// A board with a socket for one doll. Carried with its rider and put down, it rolls on. Its picture faces left.
class ZDESkateboard : public RideOn<ZDESkateboard, ZDInteractive> {
public:
    ZDESkateboard();

protected:
    Ref<ZDSocket> charSocket;
    Ref<ZDECharacterController> character() const;
    Vec3 scale{1, 1, 1};  // facing left

    void Wake() override;
    void Start() override;
    void OnPointerDrag(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnGroundDroped(Object* sender, const Collision& collision) override;
    void OnGroundPlaced(Object* sender, Collider* surface) override;
    bool IsRidden() override;

private:
    bool IgnoresSocket(ZDSocket* socket);
    bool DeckIgnores(ZDDraggableObject* draggable, Vec2 position);

    static void Describe(TypeBuilder<ZDESkateboard>& type);
    friend TypeAccess;
};
