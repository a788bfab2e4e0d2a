#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

class ZDSocket;

/// A log. It looks stacked in its container and loose elsewhere, and the socket of a fire uses it up.
class ZDEWoodForFire : public ZDInteractive {
public:
    ZDSocketTag sock;                      // the fire's type of socket
    std::vector<Ref<Sprite>> inContainer;  // stacked pictures; one is drawn by lot
    ZDSocketTag initialSock;               // the container's type of socket

    void SelfDestroy() { SetActive(false); }

protected:
    void Wake() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;

private:
    Ref<Sprite> currSprite;  // the loose picture; saved, because a log in its container is saved showing the other
    Ref<Sprite> defaultSprite;

    void ShowPicture(Sprite* sprite);

    static void Describe(TypeBuilder<ZDEWoodForFire>& type);
    friend TypeAccess;
};
