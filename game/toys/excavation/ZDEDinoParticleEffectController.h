#pragma once
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

/// Celebrates when the last bone is put onto the skeleton.
class ZDEDinoParticleEffectController : public ZDBehaviour {
public:
    RSceneObject particleParent;
    Ref<ZDSocket> dinoSocket;
    Ref<AudioClip> healSound;
    bool isRewarded = false;  // until all bones are off again: one in and out is no new deed

protected:
    void Start() override;

private:
    void HandleReceived(Object* sender, ZDDraggableObject* draggable);
    void HandleRemoved(Object* sender, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<ZDEDinoParticleEffectController>& type);
    friend TypeAccess;
};
