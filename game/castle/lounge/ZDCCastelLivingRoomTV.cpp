#include "game/castle/lounge/ZDCCastelLivingRoomTV.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

namespace Castle {

void ZDCCastelLivingRoomTV::Start() { Kit::OnTap(this, &ZDCCastelLivingRoomTV::ClickableObject_OnPointerDown); }

void ZDCCastelLivingRoomTV::ClickableObject_OnPointerDown(Object*, Vec2) {
    Kit::PlaySound(musicClip);
    ShowProgramme(indexTVShows + 1);
}

void ZDCCastelLivingRoomTV::ShowProgramme(int number) {
    number = Kit::Wrapped(number, Kit::Count(tvShows));
    Kit::Show(Kit::At(tvShows, number));
    Kit::Hide(Kit::At(tvShows, indexTVShows));
    indexTVShows = number;
}

void ZDCCastelLivingRoomTV::Describe(TypeBuilder<ZDCCastelLivingRoomTV>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastelLivingRoomTV");
    type.Base<Component>();
    type.Field("tvShows", &ZDCCastelLivingRoomTV::tvShows);
    type.Field("musicClip", &ZDCCastelLivingRoomTV::musicClip);
    type.Field("indexTVShows", &ZDCCastelLivingRoomTV::indexTVShows);
}

}
template struct Registered<Castle::ZDCCastelLivingRoomTV>;
