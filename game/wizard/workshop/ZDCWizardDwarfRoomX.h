#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDEInstantiateParticleSystem;

/// A cross on the floor. Each tap digs deeper, and the last one opens a chest; after that it takes no more taps.
class ZDCWizardDwarfRoomX : public ZDBehaviour {
public:
    Ref<SpriteRenderer> x;
    std::vector<Ref<SpriteRenderer>> sprites;  // one for each tap
    int currentState = 0;                      // taps so far
    Ref<ZDEInstantiateParticleSystem> tapParticle;
    Ref<SceneObject> spawnerGO;  // appears with the open chest
    Ref<AudioClip> digSound, chestOpenSound;

protected:
    void Start() override;

private:
    void Clickable_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardDwarfRoomX>& type);
    friend TypeAccess;
};
