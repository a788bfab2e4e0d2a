#include "game/core/world/WouldDisturb.h"
#include "engine/device/Fingers.h"
#include "game/core/world/ZDGameManager.h"

bool WouldDisturb() {
    const Ref<ZDGameManager> game = ZDGameManager::Instance();
    return !Fingers::All().empty() || (game && (game->IsUnderWay() || !game->listenToFocusUnfocus));
}
