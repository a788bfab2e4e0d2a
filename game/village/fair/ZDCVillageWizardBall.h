#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDEInstantiateParticleSystem;

/// A ball from the fortune teller. A tap turns it into a present; back in his machine it is a ball again.
class ZDCVillageWizardBall : public ZDBehaviour {
public:
    Ref<Sprite> presentSprite, ballSprite;
    Ref<AudioClip> transformSound;
    bool isPresent = false;

protected:
    void Start() override;

private:
    Ref<ZDDraggableObject> draggable;
    Ref<ZDEInstantiateParticleSystem> psPos;

    void HandleOnTapped(Object* sender, Vec2 position);
    Routine ChangeToPresent();
    void HandleDestroyEvent(Object* sender);
    void ShowPresent();
    void Show(Sprite* sprite);

    static void Describe(TypeBuilder<ZDCVillageWizardBall>& type);
    friend TypeAccess;
};
