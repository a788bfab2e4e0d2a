#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/Voice.h"

class ZDSocket;

/// Shines when it is put into a hand and goes out when it is taken away. In the hand a tap switches it.
class ZDEFlashLight : public ZDInteractive {
public:
    ZDSocketTag leftHand, rightHand;  // the first `enterClip` of these is the switch's sound
    Ref<SpriteRenderer> lightSprite;  // enabled while it shines

protected:
    void OnTapped(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Kit::Voice aud;

    bool IsHand(const ZDSocket* socket) const;
    void Switch(bool isOn);

    static void Describe(TypeBuilder<ZDEFlashLight>& type);
    friend TypeAccess;
};
