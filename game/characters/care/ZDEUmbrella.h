#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

/// Opens in a hand, and closes when it leaves it, be it that a sleeper lets go, or is put into its stand.
class ZDEUmbrella : public ZDInteractive {
public:
    Ref<AudioClip> openingUmbrella, closingUmbrella;
    ZDSocketTag leftHand, rightHand, umbrellaHolder;  // only their types count
    Ref<SceneObject> inHand;                          // stored only
    Ref<SceneObject> flipThis;                        // the open look, drawn for the right hand
    Ref<SceneObject> notInHand;                       // the closed look

protected:
    void OnPointerDown(Object*, Vec2) override { Close(); }
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object*, ZDSocket*) override { Close(); }

private:
    void Close();
    void Show(bool open, bool mirrored = false);
    void Refit();

    static void Describe(TypeBuilder<ZDEUmbrella>& type);
    friend TypeAccess;
};
