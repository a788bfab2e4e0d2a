#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

/// A building plan that unfolds when it is picked up. Only its own place takes it, folded; other sockets drop it.
class ZDEToySchemes : public ZDInteractive {
public:
    ZDSocketTag placeSocket;  // such a socket needs a `ZDESimpleSensitiveTargetLists` below it
    Ref<Sprite> inPlace;
    Ref<AudioClip> foldingState;
    Ref<Sprite> defaultSprite;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;

private:
    void ShowPicture(Sprite* sprite);

    static void Describe(TypeBuilder<ZDEToySchemes>& type);
    friend TypeAccess;
};
