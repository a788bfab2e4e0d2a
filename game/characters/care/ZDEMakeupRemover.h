#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"
#include "game/kit/Lingering.h"

class ZDECharacterController;
class ZDEInstantiateParticleSystem;
class ZDSprites;

/// A wipe that takes makeup, lipstick, stickers and a facial mask off a doll, or the dirt off a pet. It works once,
/// and again when it has come back from the bin; a sponge or a towel `lasts`. Dyed hair stays dyed.
class ZDEMakeupRemover : public ZDInteractive {
public:
    SensitiveType target;   // the doll's socket over which it works, while that is empty
    Ref<SceneObject> used;  // shown afterwards, in place of its picture
    Ref<AudioClip> sound;
    Ref<ZDEInstantiateParticleSystem> effect;
    float removeFacialDuration = 0.5f;
    bool lasts = false;
    bool wasUsed = false;

    void SetSprites(bool value);  // true: the fresh look
    void Facial_FadeOutComplete(SceneObject* go);

protected:
    void Start() override;
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;

private:
    Kit::Lingering lingering;
    Ref<ZDSprites> sprites;
    Ref<SceneObject> facial;  // the mask that it fades

    void SensePetSocket(const char* type);
    bool CleanFace(ZDECharacterController& doll);  // false: there was nothing on it
    void UseUp();
    void EndFade();  // at once: neither a save nor the bin leaves a face half wiped
    void HandleLeavesPlay(Object* sender);

    static void Describe(TypeBuilder<ZDEMakeupRemover>& type);
    friend TypeAccess;
};
