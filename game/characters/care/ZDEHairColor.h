#pragma once
#include "engine/core/math/Color.h"
#include "game/characters/care/Lingering.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

class ZDECharacterController;

/// Hair dye. Dragged over a doll's socket of its type, it colours the hair, a hair extension and hair rollers.
class ZDEHairColor : public ZDInteractive {
public:
    SensitiveType myTag;
    Color myColor;
    Ref<SceneObject> ps;  // copied for each dyeing
    Ref<AudioClip> effectSound;
    bool removeColor = false;  // gives the doll its own colour back instead

protected:
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object*, ZDSocket*) override { head = nullptr; }
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnDestroyed() override;

private:
    Lingering lingering;
    Ref<ZDSocket> head;                          // that it is over
    Ref<ZDECharacterController> charController;  // the last one that it was over
    Ref<SceneObject> createdPs;

    Color TargetColor() const;
    void Dye();
    void DyeCurlsIn(const ZDSocket& wigSocket);
    void CreateParticleSystem(ZDSocket& socket);
    void SetColor();
    void PlaySound();
    void DestroyCreatedPs(SceneObject* copy, float delay);

    static void Describe(TypeBuilder<ZDEHairColor>& type);
    friend TypeAccess;
};
