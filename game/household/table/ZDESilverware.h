#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/household/food/CulteryType.h"
#include "game/kit/Lingering.h"

class ZDDraggableObject;
class ZDEBowl;
class ZDEIFoodItem;
class ZDEPlate;
class ZDHovering;
class ZDSocket;

/// A spoon, fork or knife. Held to a pot, a bowl, food or another source it takes one portion, and a mouth eats that.
/// From some sources it takes a whole object instead, which it can only put on a plate or into the bin.
class ZDESilverware : public ZDInteractive {
public:
    using CulteryType = ::CulteryType;

    CulteryType type = CulteryType::SPOON;
    Ref<SpriteRenderer> foodSprite;  // at the tip; a whole object becomes its child
    Ref<Sprite> soupSprite;          // a spoonful of what flows, in its colour
    float consumeDelay = 0.5f;
    float dipDelay = 0.5f;

    bool isEmpty() const;
    void ClearTip();  // of a portion; a whole object stays

protected:
    void Start() override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override { HandleHold(sender, socket); }
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override { HandleHover(sender, hover); }

private:
    Ref<ZDDraggableObject> dho;
    Ref<AudioClip> eatingSound;
    Vec3 tipScale;  // to return to after soup; taken at the very first start
    Kit::Lingering lingering;

    bool IsSpoon() const;
    Ref<SceneObject> foodObj() const;
    void ShowPortion(Sprite* sprite, const Color& color);
    void ShowSoup(Sprite* sprite, const Color& color);
    void CheckEatingSound();

    bool IsForMouths(ZDSocket* dish);
    void HandleHover(Object* sender, ZDHovering* hover);
    void Feed(ZDHovering& mouth);
    void TakeBite(ZDEIFoodItem& source);
    void TakeObject(ZDEIFoodItem& source);

    void HandleHold(Object* sender, ZDSocket* socket);
    void DipIntoPot(const ZDSocket& pot);
    void DipIntoBowl(ZDEBowl& bowl);
    void DipOntoPlate(ZDEPlate& plate, ZDSocket& socket);
    bool PutObjectInto(ZDSocket& socket);
    void DestroyEvent(Object* sender);

    static void Describe(TypeBuilder<ZDESilverware>& type);
    friend TypeAccess;
};
