#include "game/services/ads/system/AdInForeground.h"
#include "game/core/world/ApplicationEvents.h"
#include "game/core/world/ZDGameManager.h"

AdInForeground::AdInForeground() {
    ApplicationEvents::Instance()->Pause.Add(100, this, &AdInForeground::Cover);
    if (const auto game = ZDGameManager::Instance(); ++count == 1 && game) game->listenToFocusUnfocus = false;
}

AdInForeground::~AdInForeground() {
    ApplicationEvents::Instance()->Pause.Remove(this, &AdInForeground::Cover);
    if (const auto game = ZDGameManager::Instance(); --count == 0 && game) game->listenToFocusUnfocus = true;
}

void AdInForeground::Cover(bool&) {
    if (const auto game = ZDGameManager::Instance()) game->SaveUnlessUnderWay();
}
