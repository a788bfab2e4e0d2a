#include "game/services/ads/system/AdInForeground.h"
#include "game/core/world/ZDGameManager.h"

AdInForeground::AdInForeground() {
    const auto game = ZDGameManager::Instance();
    if (++count > 1 || !game) return;
    game->SaveUnlessUnderWay();
    game->listenToFocusUnfocus = false;
}

AdInForeground::~AdInForeground() {
    const auto game = ZDGameManager::Instance();
    if (--count == 0 && game) game->listenToFocusUnfocus = true;
}
