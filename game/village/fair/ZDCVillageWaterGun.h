#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDDraggableObject;
class ZDEInstantiateParticleSystem;
class ZDHoverDetect;
class ZDHovering;
class ZDSocket;

/// Squirts while a finger holds it, and fills the clown's balloon while its aim mark is on him. Let go anywhere but
/// in a doll's hand, it returns to its holder.
class ZDCVillageWaterGun : public ZDBehaviour {
public:
    Ref<Sprite> onGroundSprite, handHeldSprite, dragSprite;
    Ref<AudioClip> waterSound;

protected:
    void Start() override;

private:
    Ref<ZDHoverDetect> hoverDetect;
    Ref<ZDDraggableObject> draggable;
    Ref<ZDEInstantiateParticleSystem> psPos;
    Kit::Voice ac;
    Ref<ZDHovering> hovering;  // the clown, while the aim mark is on him
    Ref<ZDSocket> holderSocket;

    void HandlePointerDown(Object* sender, Vec2 position);
    void HandlePointerUp(Object* sender, Vec2 position);
    void HandleReceivedSocket(Object* sender, ZDSocket* socket);
    void HandleRemovedFromSocket(Object* sender, ZDSocket* socket);
    void HandleOverHoverHold(Object* sender, ZDHovering* region);
    void HandleOverHoverExit(Object* sender, ZDHovering* region);
    void LeaveClown();
    void ReturnToHolder();
    void ShowAimMark(bool shown);
    void Show(Sprite* sprite);

    static void Describe(TypeBuilder<ZDCVillageWaterGun>& type);
    friend TypeAccess;
};
