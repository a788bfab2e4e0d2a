#include "game/fairy/search/ZDCFairyMiniGameMenu1.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/fairy/search/ZDCFairyOwlMiniGame.h"

void ZDCFairyMiniGameMenu1::OnFinished() { miniGame->ResetMiniGame(); }

void ZDCFairyMiniGameMenu1::OnReset() { Log::Info("never called", this); }

void ZDCFairyMiniGameMenu1::Describe(TypeBuilder<ZDCFairyMiniGameMenu1>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCFairyMiniGameMenu1");
    type.Base<ZDBehaviour>();
    DescribeMenu(type);
}
template struct Registered<ZDCFairyMiniGameMenu1>;
