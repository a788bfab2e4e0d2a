#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;
class ZDClickSpawner;
class ZDEClickObjectAnimation;

/// What the two ovens that bake by recipe share. Arrows choose a recipe, a press on the oven lets the lights run,
/// and the door opens on the dish. The shut door hides the dish, which stays inside.
class RecipeOven : public ZDBehaviour {
public:
    /// The spawner's target has one child of its own; a second one is the dish.
    struct Recipe {
        Ref<ZDClickSpawner> spawner;
        Ref<Sprite> icon;

        bool HasStock() const;
        bool IsInOven() const;
        bool IsUsedUp() const { return !HasStock() && !IsInOven(); }
        void ShowDishPlace(bool shown) const;
    };

    Ref<ZDClickableObject> doorClick;  // its own `ZDEClickObjectAnimation` turns it at a press
    Ref<ZDClickableObject> leftArrowClick, rightArrowClick;
    int curr = 0;
    Ref<ZDClickableObject> ovenClick;
    Ref<SpriteRenderer> iconSr;
    Ref<Transform> indicator;  // its children are the lights
    Ref<AudioClip> finishedSound;

protected:
    void Start() override;

    virtual int RecipeCount() const = 0;
    virtual Recipe Current() const = 0;
    virtual void ShowStock() = 0;  // tells the player when the recipe is used up
    virtual void OvenHandle(Object* sender, Vec2 position) = 0;
    virtual void Choose(int step);

    Routine IndicatorAnimation(Recipe recipe);  // the bake
    void OpenDoor(const Recipe& recipe);
    void SwitchLightsOff();

private:
    Ref<ZDEClickObjectAnimation> Door() const;
    bool IsOpen() const;  // or opening
    void DoorHandle(Object* sender, Vec2 position);
    void HandleShut(Object* sender);
    void LeftHandle(Object*, Vec2) { Choose(-1); }
    void RightHandle(Object*, Vec2) { Choose(1); }
    void ShowRecipe();
    void BakeAnew();
    bool IsLit() const;

    static void Describe(TypeBuilder<RecipeOven>& type);
    friend TypeAccess;
};
