#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

class ZDAudioController;
class ZDECharacterController;

/// Lights up in a socket and clicks in a hand. Held to a doll, it lets that doll speak, once a second at most.
class ZDEWalkieTalkie : public ZDInteractive {
public:
    std::vector<Ref<AudioClip>> maleSounds, femaleSounds;  // only the first two of each are spoken
    Ref<SpriteRenderer> onSprite;
    Ref<AudioClip> onSound, offSound;
    ZDSocketTag leftHand, rightHand;

    void Cooldown() { cooldown = false; }

protected:
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;
    void OnOverHoverEnter(Object* sender, ZDHovering* hover) override;

private:
    Ref<ZDAudioController> maleSound, femaleSound;  // the last voice, in one of the two
    Ref<ZDHovering> tempDraggable;                  // the last region entered
    Ref<ZDECharacterController> character;          // the last doll found: it also speaks for a region without one
    bool cooldown = false;

    bool IsHand(const ZDSocket& socket) const;

    static void Describe(TypeBuilder<ZDEWalkieTalkie>& type);
    friend TypeAccess;
};
