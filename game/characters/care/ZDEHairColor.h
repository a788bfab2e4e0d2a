#pragma once
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"
#include "game/kit/Lingering.h"

class ZDECharacterController;

/// Hair dye. Held over a doll's socket of its type, it colours the hair, a hair extension and hair rollers.
class ZDEHairColor : public ZDInteractive {
public:
    SensitiveType myTag;
    Color myColor;
    Ref<SceneObject> ps;  // copied for each dyeing
    Ref<AudioClip> effectSound;
    bool removeColor = false;  // gives the doll its own colour back instead

protected:
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;
    void OnDestroyed() override;

private:
    Kit::Lingering lingering;
    Ref<ZDECharacterController> charController;  // the last one that it was over
    Ref<SceneObject> createdPs;

    Color TargetColor() const;
    void Dye(ZDSocket& head);
    void DyeCurlsIn(const ZDSocket& wigSocket);
    void CreateParticleSystem(ZDSocket& socket);
    void SetColor();
    void PlaySound();
    void DestroyCreatedPs(SceneObject* copy, float delay);

    static void Describe(TypeBuilder<ZDEHairColor>& type);
    friend TypeAccess;
};
