#pragma once
#include <vector>
#include "engine/render/fwd.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

/// Gives a thing another picture in some types of socket, until it is picked up or pushed out.
class ZDEChangeStateInSocket : public ZDInteractive {
public:
    struct IntarectedSocketsAndSprites {
        SensitiveType socketTag;
        Ref<Sprite> stateInSocket;
        static void Describe(TypeBuilder<IntarectedSocketsAndSprites>& type);
    };

    Ref<Sprite> defaultSprite;
    std::vector<IntarectedSocketsAndSprites> states;  // the last for a type counts

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDDraggableObject> draggable;

    void ShowSprite(Sprite* sprite);

    static void Describe(TypeBuilder<ZDEChangeStateInSocket>& type);
    friend TypeAccess;
};
