#pragma once
#include "engine/core/math/Color.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;
class ZDEWaterSpriteController;

/// Drips coloured liquid into a flask. The colour is that of the first picture of the pot that was put in last.
class ZDEChemicalMachine : public ZDBehaviour {
public:
    Ref<ZDSocket> potSocket, flaskSocket;
    Ref<AudioClip> drippingSound;
    Ref<Transform> liquidParent;  // the tube: all pictures below it show the colour
    Color32 colour;

    void PotReceived(Object* sender, ZDDraggableObject* pot);
    void FlaskReceived(Object* sender, ZDDraggableObject* flask);
    void FlaskRemoved(Object* sender, ZDDraggableObject* flask);

    Routine ColorTransition(Ref<ZDEWaterSpriteController> liquid, Color32 end);
    Routine ColorTransitionTube(Ref<Transform> tube, Color32 end);
    Routine MaterialIncr(Ref<ZDEWaterSpriteController> liquid);  // fills it

protected:
    void Start() override;

private:
    Ref<ZDEInstantiateParticleSystem> particle;  // the drops
    Kit::Voice ac;
    RoutineHandle colorTransTubeCor, colorTransCor, matIncrCor;

    Ref<ZDEWaterSpriteController> FlaskWithRoom() const;
    void TintDrops();
    void StopDripping();

    static void Describe(TypeBuilder<ZDEChemicalMachine>& type);
    friend TypeAccess;
};
