#include "game/castle/twins/ZDCTwinsRoomTreasureBox.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDCTwinsRoomTreasureBox::OnPointerDown(Object*, Vec2) {
    if (isClosed) Open();
    else Close();
}

void ZDCTwinsRoomTreasureBox::SetClosed(bool closed) {
    isClosed = closed;
    Kit::Show(closeCover, closed);
    Kit::Show(openCover, !closed);
    Kit::PlaySound(closed ? chestCloses : chestOpens);
}

void ZDCTwinsRoomTreasureBox::Describe(TypeBuilder<ZDCTwinsRoomTreasureBox>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCTwinsRoomTreasureBox");
    type.Base<ZDInteractive>();
    type.Field("closeCover", &ZDCTwinsRoomTreasureBox::closeCover);
    type.Field("openCover", &ZDCTwinsRoomTreasureBox::openCover);
    type.Field("chestCloses", &ZDCTwinsRoomTreasureBox::chestCloses);
    type.Field("chestOpens", &ZDCTwinsRoomTreasureBox::chestOpens);
}
template struct Registered<ZDCTwinsRoomTreasureBox>;
