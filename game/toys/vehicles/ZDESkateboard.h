#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/toys/vehicles/RideOn.h"

class ZDECharacterController;

/// A board with a socket for one doll. Carried with its rider and put down, it rolls on. Its picture faces left.
/// A clickable whose data holder says `clickBlockerName` is shown over the rider, so that a press there stops it.
class ZDESkateboard : public RideOn<ZDESkateboard, ZDInteractive> {
public:
    static constexpr const char* clickBlockerName = "char_click_blocker";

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
    Ref<ZDClickableObject> clickBlocker;

    void DeckChanged(Object* sender, ZDDraggableObject* draggable);
    void LookAtDeck();
    bool IgnoresSocket(ZDSocket* socket);
    bool DeckIgnores(ZDDraggableObject* draggable, Vec2 position);

    static void Describe(TypeBuilder<ZDESkateboard>& type);
    friend TypeAccess;
};
