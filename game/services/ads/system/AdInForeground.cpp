#include "game/services/ads/system/AdInForeground.h"
#include "game/core/world/ZDGameManager.h"

AdInForeground::AdInForeground() : game(ZDGameManager::Instance()) {
    if (game) game->listenToFocusUnfocus = false;
}

AdInForeground::~AdInForeground() {
    if (game) game->listenToFocusUnfocus = true;
}
