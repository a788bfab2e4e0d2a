#pragma once
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDInteractive.h"

class ZDDraggableObject;
class ZDEFoodItem;
class ZDHovering;
class ZDSocket;

/// A cone with up to three scoops or one swirl of soft ice on it. Each of the three is a food item, and only the one
/// that is eaten next is enabled. Scoops come from a spoon named "spoon_icecream", the swirl from a machine.
class ZDEIcecreamHandler : public ZDInteractive {
public:
    float scoopDelay = 1;
    Ref<AudioClip> putScoopOnCone;
    Ref<ZDEFoodItem> coneFoodItem;             // on this object; whole in state 1
    Ref<ZDEFoodItem> scoopsIcecreamFoodItem;   // on a child, with three pieces
    Ref<ZDEFoodItem> spritesIcecreamFoodItem;  // on a child, with three pictures

    void FillIcecream(Color color);

protected:
    void Start() override;
    void OnOverHoverUp(Object* sender, ZDHovering* hover) override;

private:
    Ref<ZDDraggableObject> _draggable;
    Ref<ZDHovering> _scoopHover;
    Ref<SpriteRenderer> flippedSpoon;

    ZDEFoodItem& ActiveFood() const;
    bool IsConeWhole() const;
    void PutOn(ZDEFoodItem& ice);
    void TakeOff(ZDEFoodItem& ice);
    void ClearCone(Object* sender);
    void HandleConsumed(Object* food);
    void HandleHoverHold(Object* sender, ZDHovering* hover);
    void HandleReceived(Object* sender, ZDSocket* socket);
    bool HasNoUseFor(ZDDraggableObject* draggable, Vec2 finger);
    void HandleSpoon(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    Routine YFlipSpoon(Ref<SpriteRenderer> spoon);
    void UnflipSpoon();

    static void Describe(TypeBuilder<ZDEIcecreamHandler>& type);
    friend TypeAccess;
};
