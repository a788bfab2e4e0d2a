#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

/// Gives a thing three looks: held, lying about, and in a socket of a listed type. A folded towel spreads on its
/// rail. The colliders follow each look; the bottom of a pile keeps the one it has.
class ZDESpriteManager : public ZDInteractive {
public:
    bool setDragStateOnDestroy = false;  // the look that stays when this component is destroyed
    Ref<Sprite> onDrag;
    float onDragRotation = 0;
    bool setGroundStateOnDestroy = false;
    Ref<Sprite> onGround;  // also in sockets that are not listed
    float onGroundRotation = 0;
    Ref<Sprite> inSocket;
    float inSocketRotation = 0;
    std::vector<SensitiveType> sockets;  // hover regions count too
    bool noStackInGivenSockets = false;

    void SetMainSprite(Sprite* sprite, float angle, bool refit);  // none keeps the picture

protected:
    void Start() override;
    void OnDestroyed() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnBeforeSocketReceive(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;
    void OnOverHoverUp(Object* sender, ZDHovering* hover) override;

private:
    void ShowGroundLook();
    void ShowSocketLook();
    void ShowLookInSocket(Object* sender);
    void AllowStacking(bool allowed);
    void HandleLeavesPlay(Object* sender);

    static void Describe(TypeBuilder<ZDESpriteManager>& type);
    friend TypeAccess;
};
