#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Lingering.h"

/// A bottle that tilts over the bare head of a doll or an undressed pet, and leaves foam on it.
class ZDEShampoo : public ZDInteractive {
public:
    Ref<SceneObject> bubbles;  // the blueprint of the foam
    Ref<SceneObject>
        petBubbles;  // the same for pets, whose heads are no dolls' heads; without it they get `bubbles`, too
    Ref<Sprite> closed, opened;  // open while it is held
    Ref<AudioClip> bubbleSound;
    float resetAfter = 30;  // seconds that foam lasts at most

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;

private:
    Kit::Lingering lingering;

    bool Foam(const ZDSocket& head);  // false: nobody there can be washed
    void Show(Sprite* picture);
    void Turn(bool reset);
    Routine YRotate(bool reset);

    static void Describe(TypeBuilder<ZDEShampoo>& type);
    friend TypeAccess;
};
