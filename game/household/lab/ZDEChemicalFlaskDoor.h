#pragma once
#include "engine/core/math/Color.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDEInstantiateParticleSystem;
class ZDEWaterSpriteController;

/// A cabinet whose dweller drinks up a nearly full flask, with an effect and a sound for each of five hues.
/// Door and flask take no fingers meanwhile.
class ZDEChemicalFlaskDoor : public ZDBehaviour {
public:
    Ref<ZDSocket> sock;
    Ref<ZDEInstantiateParticleSystem> blue, green, yellow, purple, red;
    Ref<AudioClip> blueSound, greenSound, yellowSound, purpleSound, redSound;
    Ref<PolygonCollider> doorCollider;
    Ref<BoxCollider> blockClickable;  // catches the fingers while it drinks
    RSceneObject openedState;         // shows one of the two pictures below
    Ref<Sprite> openedStateWithFlask, openedStateWithoutFlask;

    void SocketOnReceive(Object* sender, ZDDraggableObject* flask);
    void SocketOnRemove(Object* sender, ZDDraggableObject* flask);
    Routine Drinking(Ref<ZDEWaterSpriteController> liquid);

protected:
    void Start() override;

private:
    Routine YShowRestored();
    void ShowInside(bool withFlask);
    void PlayHueEffect(const Color& color);

    static void Describe(TypeBuilder<ZDEChemicalFlaskDoor>& type);
    friend TypeAccess;
};
