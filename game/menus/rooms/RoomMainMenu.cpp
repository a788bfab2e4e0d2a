#include "game/menus/rooms/RoomMainMenu.h"
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/objects/ZDClickableObject.h"

static const std::string TitleShow = "play";
static const bool isTitleShowChecked = ContentCheck::Add<RoomMainMenu>([](RoomMainMenu& room, ContentCheck& check) {
    for (const Ref<Animator>& part : room.titleAnimations) CheckAnimatorName(part, TitleShow, room, check);
});

void RoomMainMenu::Start() { StartRoutine(YShowTitle()); }

Routine RoomMainMenu::YShowTitle() {
    std::vector<RefCounter::Handle> keptAway;
    for (const Ref<ScriptableHandle>& counter : afterPlay) keptAway.push_back(counter->GetHandle());
    for (const Ref<SceneObject>& thing : shownAfterPlay) thing->SetActive(false);
    btnPlay->SetActive(false);
    co_await EndOfFrame();
    for (size_t part = 0; part < 3; ++part) {
        titleAnimations.at(part)->Play(TitleShow);
        float pause = part == 0 ? 1 : 0.5f;
        co_await Seconds(pause);
    }
    btnPlay->SetActive(true);
    co_await Seconds(0.5f);  // it swings in
    for (const Ref<SceneObject>& thing : shownAfterPlay) thing->SetActive(true);
}

void RoomMainMenu::Describe(TypeBuilder<RoomMainMenu>& type) {
    type.Name("Game", "Zandrel.Core.RoomMainMenu");
    type.Base<ZDBehaviour>();
    type.Field("titleAnimations", &RoomMainMenu::titleAnimations);
    type.Field("btnPlay", &RoomMainMenu::btnPlay);
    type.Field("afterPlay", &RoomMainMenu::afterPlay);
    type.Field("shownAfterPlay", &RoomMainMenu::shownAfterPlay);
}
template struct Registered<RoomMainMenu>;
