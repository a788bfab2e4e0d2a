#include "game/services/ads/system/AdInForeground.h"
#include "game/core/world/ZDGameManager.h"

AdInForeground::AdInForeground() {
    ++count;
    if (auto game = ZDGameManager::Instance()) game->listenToFocusUnfocus = false;
}

AdInForeground::~AdInForeground() {
    if (--count > 0) return;
    if (auto game = ZDGameManager::Instance()) game->listenToFocusUnfocus = true;
}
