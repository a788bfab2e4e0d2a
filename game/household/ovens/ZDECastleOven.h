#pragma once
#include <vector>
#include "game/household/ovens/RecipeOven.h"
#include "game/kit/Lists.h"

/// The recipe oven that crosses out a recipe that is used up, and then opens on nothing.
class ZDECastleOven : public RecipeOven {
public:
    struct ClickSpawnerWithSprite : Recipe {
        static void Describe(TypeBuilder<ClickSpawnerWithSprite>& type);
    };

    std::vector<ClickSpawnerWithSprite> spawnerWithSprite;
    Ref<SpriteRenderer> x;  // the cross

protected:
    int RecipeCount() const override { return Kit::Count(spawnerWithSprite); }
    Recipe Current() const override { return Kit::At(spawnerWithSprite, curr); }
    void ShowStock() override;
    void OvenHandle(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDECastleOven>& type);
    friend TypeAccess;
};
