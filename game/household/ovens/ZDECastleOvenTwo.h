#pragma once
#include <vector>
#include "game/household/ovens/RecipeOven.h"
#include "game/kit/Lists.h"

/// The recipe oven that blinks and stays shut when a recipe is used up. It takes no press on itself or its door
/// during a bake and the cool-down after it.
class ZDECastleOvenTwo : public RecipeOven {
public:
    struct ClickSpawnerWithSprite : Recipe {
        static void Describe(TypeBuilder<ClickSpawnerWithSprite>& type);
    };

    std::vector<ClickSpawnerWithSprite> spawnerWithSprite;
    float coolDownSec = 0.5f;
    bool isInCd = false;
    Ref<AudioClip> ehSound;  // there is nothing to bake

protected:
    void Start() override;
    int RecipeCount() const override { return Kit::Count(spawnerWithSprite); }
    Recipe Current() const override { return Kit::At(spawnerWithSprite, curr); }
    void ShowStock() override;
    void OvenHandle(Object* sender, Vec2 position) override;
    void Choose(int step) override;

private:
    void ResetThings();
    Routine YBake();
    Routine Blinking();

    static void Describe(TypeBuilder<ZDECastleOvenTwo>& type);
    friend TypeAccess;
};
