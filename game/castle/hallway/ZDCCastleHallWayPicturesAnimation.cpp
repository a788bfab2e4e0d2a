#include "game/castle/hallway/ZDCCastleHallWayPicturesAnimation.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCCastleHallWayPicturesAnimation::Start() {
    Kit::OnTap(this, &ZDCCastleHallWayPicturesAnimation::ClickableObject_OnPointerDown);
}

void ZDCCastleHallWayPicturesAnimation::ClickableObject_OnPointerDown(Object*, Vec2) {
    oldPictureIndex = Kit::Another(oldPictureIndex, Kit::Count(backGrounds));
    Kit::FlipBook(backGrounds).Show(oldPictureIndex);
    for (const Ref<SpriteRenderer>& portrait : character) {
        int characterIndex = Chance().Below(0, Kit::Count(characterPictures));
        if (!portrait || characterIndex == oldCharacterIndex) continue;
        portrait->sprite = Kit::At(characterPictures, characterIndex);
        oldCharacterIndex = characterIndex;
    }
    Kit::PlaySound(hallwatChangingPicturesOnWall);
}

void ZDCCastleHallWayPicturesAnimation::Describe(TypeBuilder<ZDCCastleHallWayPicturesAnimation>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleHallWayPicturesAnimation");
    type.Base<Component>();
    type.Field("character", &ZDCCastleHallWayPicturesAnimation::character);
    type.Field("characterPictures", &ZDCCastleHallWayPicturesAnimation::characterPictures);
    type.Field("backGrounds", &ZDCCastleHallWayPicturesAnimation::backGrounds);
    type.Field("hallwatChangingPicturesOnWall", &ZDCCastleHallWayPicturesAnimation::hallwatChangingPicturesOnWall);
}
template struct Registered<ZDCCastleHallWayPicturesAnimation>;
