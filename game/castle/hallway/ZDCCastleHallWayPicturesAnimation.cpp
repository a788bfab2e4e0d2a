#include "game/castle/hallway/ZDCCastleHallWayPicturesAnimation.h"
#include <algorithm>
#include <ranges>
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

// The digits of a number: the background, and each portrait's face.
int ZDCCastleHallWayPicturesAnimation::KeptState() const {
    int state = 0;
    for (const Ref<SpriteRenderer>& portrait : character) {
        auto face = std::ranges::find(characterPictures, portrait ? portrait->sprite : nullptr);
        state = state * (Kit::Count(characterPictures) + 1) + static_cast<int>(face - characterPictures.begin());
    }
    return state * Kit::Count(backGrounds) + oldPictureIndex;
}

void ZDCCastleHallWayPicturesAnimation::TakeUpState(int state) {
    if (backGrounds.empty()) return;
    oldPictureIndex = state % Kit::Count(backGrounds);
    Kit::FlipBook(backGrounds).Show(oldPictureIndex);
    state /= Kit::Count(backGrounds);
    for (const Ref<SpriteRenderer>& portrait : character | std::views::reverse) {
        const int face = state % (Kit::Count(characterPictures) + 1);
        if (portrait && Kit::Has(characterPictures, face)) portrait->sprite = Kit::At(characterPictures, face);
        state /= Kit::Count(characterPictures) + 1;
    }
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
