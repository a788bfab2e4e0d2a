#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Color.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/kit/Lingering.h"

class ZDDraggableObject;
class ZDECharacterController;
class ZDEDataHolder;
class ZDSocket;

/// A bottle that, held over a doll's head, dyes the doll or turns it into an animal, by lot. The animal is the bottle
/// itself with another picture, while the doll waits hidden. A cure undoes both spells, and so does every save: a doll
/// that was stored hidden could be lost for good.
class ZDCVillageMisteryBottle : public Component {
public:
    Ref<ZDSocket> cureSocket;  // on the bottle: notices the cure, and is where the doll comes back
    Ref<ZDDraggableObject> misteryBottleDraggable;
    Ref<SceneObject> misteryBottleSprite;
    Ref<ZDEDataHolder> misteryBottleDataholder;           // its first object is the hidden doll
    std::vector<Ref<ZDECharacterController>> characters;  // under a spell
    std::vector<Color> colors;
    std::vector<Ref<SceneObject>> animals;
    Ref<SceneObject> spellEffect;  // a blueprint, played for each spell and each cure
    Ref<AudioClip> spellSound;

    void ResetCharacter(ZDECharacterController* character);

protected:
    void Start() override;

private:
    Kit::Lingering lingering, curing;

    bool IsHeldCure(const ZDDraggableObject* thing, const Component& patient);
    Ref<SceneObject>& HiddenDoll();
    void MisteryBottle_OnOverSocketHold(Object* sender, ZDSocket* socket);
    void Socket_OnDraggableHoldOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void CureSocket_OnDraggableHoldOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void CCharacter_OnBecameInvisible(Object* sender);
    void CCharacter_onManualAddToMenu(Object* sender);
    void ZDSharing_OnBeforeSave();
    void HandleThrownAway(Object* sender);
    void TurnIntoAnimal(ZDECharacterController& doll, int animal);
    void BringDollBack();
    void ShowAnimal(int animal);  // -1: the bottle
    void ShowSpell(const Component& place);

    static void Describe(TypeBuilder<ZDCVillageMisteryBottle>& type);
    friend TypeAccess;
};
