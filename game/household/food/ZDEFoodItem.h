#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "engine/physics/ColliderLock.h"
#include "game/behaviours/effects/IHasCrumbColor.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/household/food/CulteryType.h"
#include "game/household/food/ZDEIFoodItem.h"

class ZDAudioController;
class ZDDraggableObject;
class ZDHovering;
class ZDSprites;
class ZDSocket;

/// Something to eat, bite by bite, at a mouth or with cutlery. Each bite shows the next picture or hides the next
/// piece. What is eaten up stays as it is or returns to its start, whole again.
class ZDEFoodItem : public ZDInteractive, public ZDEIFoodItem, public IHasCrumbColor {
public:
    using DelegateCurrentState = Event<float>;  // the share that is eaten
    static constexpr int EatenUp = -1;
    enum class CookType : int32_t { CookWithColor = 0, CookWithSprite = 10, Drink = 50, Passive = 100 };

    Delegate OnConsumed;                  // the last bite, before the food resets or leaves
    DelegateCurrentState OnStateChanged;  // every other bite
    Delegate OnCooked;
    Ref<Sprite> foodSprite;  // a bite of it on cutlery
    bool shrink = false;     // dwindles at a mouth: no bites, sounds or events
    Color eatParticleColor{1, 1, 1, 1};
    float consumeDelay = 1.5f;                       // seconds before each bite; with `shrink` the speed
    std::vector<Ref<Sprite>> foodSprites;            // whole first
    std::vector<Ref<SceneObject>> foodSceneObjects;  // pieces; the last one goes first
    int currentState = 0;                            // bites left minus one; at wake, `EatenUp` means whole
    bool eatOnlyIfCooked = false;                    // raw, it is refused by mouths, plates and cutlery
    std::vector<CulteryType> canTakeWith;
    CookType cookType = CookType::CookWithColor;
    bool isCooked = false;
    bool respawnFull = true;  // else it returns as its last piece
    bool isOnlyFood = false;  // stays on a plate, alone, and is eaten with cutlery
    bool destroyAfterLastState = false;
    GeneralConsumingSound generalConsumeSound = GeneralConsumingSound::Default;
    Ref<AudioClip> customConsumeSound;
    bool stopPlayingSound = false;  // a bite cuts off the sound of the one before
    bool destroyForever = false;

    bool IsEdible() const { return isCooked || !eatOnlyIfCooked; }
    void ConsumeFood(bool silent);
    void CookFood(bool withParticle) { CookFood(false, withParticle); }
    void CookFood(bool quick, bool withParticle);
    void Reset(int state);  // raw, and `state` bites short of whole
    void UpdateSprite();
    void PlaySound();
    void PlayCookingParticleSystem();
    void CallOnOverHoverHold(ZDHovering* hover) { OnOverHoverHold(this, hover); }
    /// At the mouth of an animal, which has no hand to keep it in. The finger has just let go of `whole` there.
    void BeEatenUp(ZDHovering& mouth, ZDDraggableObject& whole);
    void StayOn(ZDSocket& plate);  // out of the fingers' reach until it leaves; only for what `isOnlyFood`

    bool CheckType(CulteryType type) override;
    bool CheckTypeFood(CulteryType) override { return false; }
    bool SpawnFood() override { return false; }
    Ref<Sprite> GetItem(bool silent) override;
    Ref<SceneObject> GetBlueprint() override { return nullptr; }
    Ref<AudioClip> GetFoodSound() override;
    Color CrumbColor() const override { return eatParticleColor; }

protected:
    void Wake() override;
    void OnDisabled() override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;
    void OnOverHoverUp(Object* sender, ZDHovering* hover) override;

private:
    Ref<ZDAudioController> audioController;
    Ref<ZDDraggableObject> draggableObject;  // none for a part of something larger, such as a scoop on a cone
    bool isCooking = false;                  // saved, so that food stored half brown is finished at wake
    ColliderLock onPlate;
    Ref<ZDSprites> refusing;  // who has shaken the head last

    int WholeState() const;
    Ref<SpriteRenderer> MainSprite() const;
    void Tint(const Color& color);
    void BeRefused(const ZDHovering& mouth);
    Routine YRefuse(Ref<ZDSprites> eater);
    void EndRefusal();
    void Shrink();
    void Leave(bool silent);
    void EndCooking();
    Routine YCook(float duration);
    bool IsTooRawFor(ZDSocket* socket);
    bool IsFood(ZDDraggableObject* draggable, Vec2 position);
    void HandleRemoved(Object* socket, ZDDraggableObject* draggable);
    void HandleLeavesPlay(Object* sender);

    static void Describe(TypeBuilder<ZDEFoodItem>& type);
    friend TypeAccess;
};
