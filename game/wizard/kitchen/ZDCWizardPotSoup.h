#pragma once
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickableObject;
class ZDDraggableObject;
class ZDSocket;

/// A cauldron of soup whose fire a tap lights and puts out. A ladle fills in or over it; all else that is
/// dropped in is a potion, which dissolves and brings weather from the cloud.
///
/// A ladle is known by its data holder, whose first object is the soup that it shows.
class ZDCWizardPotSoup : public ZDBehaviour {
public:
    Ref<ZDClickableObject> clickable;
    Ref<Sprite> halfSrpite, fullSprite;  // the ladle in the pot, and out of it
    bool fireIsOn = false;
    Ref<AudioClip> boilingSound, fireSound;
    RSceneObject magicCloud;

protected:
    void Start() override;

private:
    Kit::Voice ac, fireAc;
    Ref<ZDSocket> bigSpoonSocket;

    void HandlePointerDown(Object* sender, Vec2 position);
    void HandleDraggableHoldOverSocket(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void HandleReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void HandleRemovedObject(Object* sender, ZDDraggableObject* draggable);
    Routine DestoryDraggable(Ref<ZDDraggableObject> draggable);
    void ShowFire();
    void RemovePotions();

    static void Describe(TypeBuilder<ZDCWizardPotSoup>& type);
    friend TypeAccess;
};
