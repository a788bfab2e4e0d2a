#include "game/services/ads/system/AdInForeground.h"
#include "game/core/world/ZDGameManager.h"

static void ListenToFocus(bool listens) {
    if (const auto game = ZDGameManager::Instance()) game->ListenToFocus(listens);
}

AdInForeground::AdInForeground() {
    ++count;
    ListenToFocus(false);
}

AdInForeground::~AdInForeground() {
    if (--count == 0) ListenToFocus(true);
}
