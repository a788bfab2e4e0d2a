#include "game/castle/hallway/ZDCCastleHallwayChangeColor.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/kit/Lists.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCCastleHallwayChangeColor::Start() {
    Kit::OnTap(this, &ZDCCastleHallwayChangeColor::ClickableObject_OnPointerDown);
}

void ZDCCastleHallwayChangeColor::ClickableObject_OnPointerDown(Object*, Vec2) {
    if (colors.empty() || (!thisSprite && listOfSprites.empty())) return;
    indexColor = Kit::Wrapped(indexColor + 1, Kit::Count(colors));
    Color color = Kit::At(colors, indexColor);
    if (thisSprite) {
        thisSprite->color = color;
        return Kit::PlaySound(hallway2ChangingColorOnBanner);
    }
    for (const Ref<SpriteRenderer>& banner : listOfSprites)
        if (banner) banner->color = color;
}

void ZDCCastleHallwayChangeColor::Describe(TypeBuilder<ZDCCastleHallwayChangeColor>& type) {
    type.Name("Game", "ZDCCastleHallwayChangeColor");
    type.Base<Component>();
    type.Field("thisSprite", &ZDCCastleHallwayChangeColor::thisSprite);
    type.Field("colors", &ZDCCastleHallwayChangeColor::colors);
    type.Field("indexColor", &ZDCCastleHallwayChangeColor::indexColor);
    type.Field("listOfSprites", &ZDCCastleHallwayChangeColor::listOfSprites);
    type.Field("hallway2ChangingColorOnBanner", &ZDCCastleHallwayChangeColor::hallway2ChangingColorOnBanner);
}
template struct Registered<ZDCCastleHallwayChangeColor>;
