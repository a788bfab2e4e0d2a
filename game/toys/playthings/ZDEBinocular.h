#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

/// Binoculars with three looks: lying, in a hand, and on a face, where big eyes blink through them.
class ZDEBinocular : public ZDInteractive {
public:
    ZDSocketTag inGlassSocket, inHandLeftSocket, inHandRightSocket;
    Ref<Transform> disableThis;  // the empty lenses
    Ref<Transform> enableThis;   // the eyes, with an animator that has the state "Blinking"
    Ref<Transform> lying, inhand;

    void Blinking();

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    enum class Look { Lying, InHand, OnFace };

    void ShowLook(Look look);

    static void Describe(TypeBuilder<ZDEBinocular>& type);
    friend TypeAccess;
};
