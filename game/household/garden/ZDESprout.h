#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;

/// A plant. Each call of `Grow` is a step, by scale or from picture to picture; at full size each flower bears a crop.
/// It withers when no step follows within `dyingTime`. A tap on the clickable below it removes it.
class ZDESprout : public ZDBehaviour {
public:
    Ref<Transform> growThis;  // the stem
    Ref<Transform> flowers;
    Ref<Transform> state;  // holds the living pictures, shown, and the withered ones, hidden
    Vec3 growSpeed{0.005f, 0.01f, 0};
    int spriteSwitchLimit = 60;  // points for the next picture
    float dyingTime = 0;
    bool allGrown = false;
    bool isDead = false;
    Ref<AudioClip> grownSound;
    bool isBush = false;      // bears nothing, and can be cut
    Ref<Transform> cutState;  // each child is one shape to be cut into
    bool hasBeenCut = false;
    int growSpriteSpeed = 1;  // points for a step
    bool growBySprite = false;
    int currentGrowthSprite = -1;
    int currentGrowValue = 0;
    Ref<SceneObject> draggable;               // the blueprint of the crop
    Ref<SpriteRenderer> spriteRenderer;       // shows the growth pictures
    Ref<ZDClickableObject> destroyClickable;  // answers while it is shown, or once no crop is left

    const std::vector<Ref<Sprite>>& growSprites() const { return _growSprites; }
    void SetGrowSprites(std::vector<Ref<Sprite>> pictures);  // from then on it grows by pictures
    void Grow();
    void Cut();
    void Dying();
    void Destroy();
    void SetFlowerSprites(Sprite* sprite);
    void SetFlowerScaleToOne();
    void SetFlowerMaterial(Material* material);
    void PlayGrownSound();
    void instantiateDraggable(SpriteRenderer* flower);
    void tweenComplete();
    void HandleBeforeSave() { Destroy(); }  // for a plant that no save is to keep

protected:
    void Wake() override;
    void Start() override;

private:
    std::vector<Ref<Sprite>> _growSprites;  // saved
    int _generatedDraggables = 0;           // saved
    bool _tweenStarted = false;

    template <class F> void EachFlower(F act);
    bool HasCrops() const;
    bool CanBeRemoved() const;
    void OpenRemoveButton();
    void DropCrops();
    void GrowByPictures();
    void GrowByScale();
    void Bear();
    void Rest();
    void DestroyClick_OnPointerDown(Object* sender, Vec2 position);
    void HandlePointerDownCrop(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDESprout>& type);
    friend TypeAccess;
};
