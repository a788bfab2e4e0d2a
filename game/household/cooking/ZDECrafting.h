#pragma once
#include <string>
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDDraggableObject;
class ZDHovering;

/// A pot that turns ingredients into a result. Solid ones are dropped over its hover region and fly in, liquid ones are
/// held there and poured. It knows them by a part of their object's name. The first recipe that has all of its
/// ingredients shows its result, and the pot takes nothing more until `ResetAll`.
class ZDECrafting : public ZDBehaviour {
public:
    using DelegateCrafter = Event<ZDECrafting*, std::string>;
    enum class IngredientTintType : int32_t { AutoTint, Color, NoTint };  // the last is not announced either

    struct Effect {
        Ref<SceneObject> go;
        Ref<AudioClip> audio;
        float length = 0;

        static void Describe(TypeBuilder<Effect>& type);
    };
    struct Ingredient {
        std::string name;
        bool liquid = false;
        IngredientTintType type = IngredientTintType::AutoTint;
        Color tint{1, 1, 1, 1};
        bool gotit = false;
        Vec2 psOffset{};  // the spout of a liquid one, in its picture

        static void Describe(TypeBuilder<Ingredient>& type);
    };
    struct Recipe {
        std::string name;
        Ref<SceneObject> result;
        Effect effect;
        std::vector<Ingredient> ingredients;

        static void Describe(TypeBuilder<Recipe>& type);
    };

    DelegateCrafter OnIngredientReceive, OnRecipeComplete;
    Ref<AudioClip> throwingReceiveSound, pouringReceiveSound;
    bool canCraft = true;
    Ref<SceneObject> fillObject;  // the contents, in the colour of the last ingredient
    Vec2 snapLiquidTo{};          // where the spout is held, from the pot
    Ref<SceneObject> solidParticleSystem, liquidParticleSystem;
    Effect globalEffect;  // for recipes without one
    Ref<ZDHovering> hovering;
    std::vector<Recipe> recipes;

    bool IsEmptyInventory() const;
    void ClearInventory();
    void ResetAll();  // results and effects stay as they are
    const Recipe* GetLastRecipe() const;
    void ResetLastRecipe() { lastRecipe = -1; }
    const Ingredient* IsValidIngredient(const ZDDraggableObject& draggable) const;  // null: of no recipe
    void ReceiveIngredient(std::string name, ZDDraggableObject* draggable);
    void EventIngredientComplete(std::string name) { OnIngredientReceive.Raise(this, name); }
    void EventRecipeComplete(std::string name) { OnRecipeComplete.Raise(this, name); }

    static Color GetSolidColor(const ZDDraggableObject& draggable);
    static Color GetLiquidColor(const ZDDraggableObject& draggable);
    static Vec2 GetRotatedOffset(const Transform* transform, Vec2 offset);
    bool Rotate(Transform* transform, float angle, float min, float max);  // true when it met a limit

protected:
    void Wake() override;
    void Start() override;

private:
    struct Spinner {
        Ref<ZDDraggableObject> draggable;
        bool isPouring = true;  // else it is turning back
    };

    Kit::Voice throwingAc, pouringAc;
    std::vector<Spinner> spinners;
    std::vector<Ref<ZDDraggableObject>> flying;
    int lastRecipe = -1;
    Ref<ParticleSystem> psSolid, psLiquid;

    void ProcessIngredient(Ingredient& ingredient, const ZDDraggableObject* draggable);
    bool ProcessRecipe(int index);
    Routine YEffect(Effect effect);

    const Ingredient* Accepted(const ZDDraggableObject& draggable) const;
    void OnDraggableEnter(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void OnDraggableHold(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void OnDraggableLeave(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void OnDraggableDrop(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void BeforeSave();

    Routine YThrow(Ref<ZDDraggableObject> draggable);
    void Land(ZDDraggableObject& draggable);

    Spinner* SpinnerOf(const ZDDraggableObject* draggable);
    bool KeepsPouring(ZDDraggableObject* draggable);
    Routine YPour(Ref<ZDDraggableObject> draggable, Color tint, Vec2 spout);
    Routine YTurnBack(Ref<ZDDraggableObject> draggable);

    static void Describe(TypeBuilder<ZDECrafting>& type);
    friend TypeAccess;
};
