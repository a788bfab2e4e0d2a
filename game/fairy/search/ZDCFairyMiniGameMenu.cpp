#include "game/fairy/search/ZDCFairyMiniGameMenu.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/fairy/search/ScreenPlace.h"
#include "game/fairy/search/ZDCFairyOwlMiniGame.h"
#include "game/kit/Sounds.h"

void ZDCFairyMiniGameMenu::OnAccepted() { Kit::PlaySound(acceptedSound); }

void ZDCFairyMiniGameMenu::OnAppearing() {
    if (!menuSetter) menuSetter = StartRoutine(SetMenuToMid());
}

Routine ZDCFairyMiniGameMenu::SetMenuToMid() {
    for (;;) {
        Place().SetWorldPosition(ScreenPlace::InWorld(ScreenPlace::Menu));
        co_await NextFrame();
    }
}

void ZDCFairyMiniGameMenu::OnFinished() {
    Ref<ZDClickSpawner> prizes = miniGame->rClickSpawner.GetTarget<ZDClickSpawner>();
    if (prizes && prizes->canSpawn) return miniGame->ShowPopUp();
    miniGame->ResetMiniGame();
    Kit::PlaySound(finishedSound);
}

void ZDCFairyMiniGameMenu::OnReset() { StopRoutine(std::exchange(menuSetter, {})); }

void ZDCFairyMiniGameMenu::Describe(TypeBuilder<ZDCFairyMiniGameMenu>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCFairyMiniGameMenu");
    type.Base<ZDBehaviour>();
    DescribeMenu(type);
    type.Field("acceptedSound", &ZDCFairyMiniGameMenu::acceptedSound);
    type.Field("finishedSound", &ZDCFairyMiniGameMenu::finishedSound);
}
template struct Registered<ZDCFairyMiniGameMenu>;
