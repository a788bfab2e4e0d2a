#include "game/menus/rooms/RoomMainMenu.h"
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDClickableObject.h"

static const std::string TitleShow = "play";
static const bool isTitleShowChecked = ContentCheck::Add<RoomMainMenu>([](RoomMainMenu& room, ContentCheck& check) {
    for (const Ref<Animator>& part : room.titleAnimations) CheckAnimatorName(part, TitleShow, room, check);
});

void RoomMainMenu::Start() { StartRoutine(YShowTitle()); }

Routine RoomMainMenu::YShowTitle() {
    btnPlay->SetActive(false);
    co_await EndOfFrame();
    for (size_t part = 0; part < 3; ++part) {
        titleAnimations.at(part)->Play(TitleShow);
        float pause = part == 0 ? 1 : 0.5f;
        co_await Seconds(pause);
    }
    btnPlay->SetActive(true);
}

void RoomMainMenu::Describe(TypeBuilder<RoomMainMenu>& type) {
    type.Name("Game", "Zandrel.Core.RoomMainMenu");
    type.Base<ZDBehaviour>();
    type.Field("titleAnimations", &RoomMainMenu::titleAnimations);
    type.Field("btnPlay", &RoomMainMenu::btnPlay);
}
template struct Registered<RoomMainMenu>;
