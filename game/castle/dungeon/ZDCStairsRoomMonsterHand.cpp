#include "game/castle/dungeon/ZDCStairsRoomMonsterHand.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCStairsRoomMonsterHand::Start() { Kit::OnTap(this, &ZDCStairsRoomMonsterHand::MonsterHandClick_OnPointerDown); }

void ZDCStairsRoomMonsterHand::MonsterHandClick_OnPointerDown(Object*, Vec2) {
    isOpen = !isOpen;
    if (isOpen) Kit::PlaySound(armOn);
    StopRoutines();  // the newest tap decides
    Kit::FlipBook book(hands);
    StartRoutine(isOpen ? book.Play(*this, 1, book.Count() - 1, 0.1f) : book.Play(*this, book.Count() - 2, 0, 0.1f));
}

void ZDCStairsRoomMonsterHand::Describe(TypeBuilder<ZDCStairsRoomMonsterHand>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCStairsRoomMonsterHand");
    type.Base<Component>();
    type.Field("hands", &ZDCStairsRoomMonsterHand::hands);
    type.Field("armOn", &ZDCStairsRoomMonsterHand::armOn);
}
template struct Registered<ZDCStairsRoomMonsterHand>;
