#include "game/castle/dungeon/ZDCStairsRoomSmilePictureFrame.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

constexpr float SmileStepSeconds = 0.2f;

void ZDCStairsRoomSmilePictureFrame::Start() {
    Kit::OnTap(this, &ZDCStairsRoomSmilePictureFrame::PictureClick_OnPointerDown);
}

void ZDCStairsRoomSmilePictureFrame::PictureClick_OnPointerDown(Object*, Vec2) {
    Kit::PlaySound(stairsMeow);
    isOpen = !isOpen;
    StopRoutines();  // the newest tap decides
    for (const Kit::FlipBook& book : {Kit::FlipBook(eyes), Kit::FlipBook(mouth)}) {
        int last = book.Count() - 1;
        StartRoutine(book.Play(*this, isOpen ? 1 : last - 1, isOpen ? last : 0, SmileStepSeconds));
    }
}

void ZDCStairsRoomSmilePictureFrame::Describe(TypeBuilder<ZDCStairsRoomSmilePictureFrame>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCStairsRoomSmilePictureFrame");
    type.Base<Component>();
    type.Field("eyes", &ZDCStairsRoomSmilePictureFrame::eyes);
    type.Field("mouth", &ZDCStairsRoomSmilePictureFrame::mouth);
    type.Field("stairsMeow", &ZDCStairsRoomSmilePictureFrame::stairsMeow);
}
template struct Registered<ZDCStairsRoomSmilePictureFrame>;
