#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Color.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// A tap gives the next colour to one banner, with a sound, or else silently to a whole list of them.
class ZDCCastleHallwayChangeColor : public Component {
public:
    Ref<SpriteRenderer> thisSprite;
    std::vector<Color> colors;
    int indexColor = 0;
    std::vector<Ref<SpriteRenderer>> listOfSprites;  // counts only without `thisSprite`
    Ref<AudioClip> hallway2ChangingColorOnBanner;

protected:
    void Start() override;

private:
    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCCastleHallwayChangeColor>& type);
    friend TypeAccess;
};
