#include "game/menus/rating/InAppRating.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/services/IReviewWindow.h"
#include "engine/device/services/Services.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/world/WouldDisturb.h"
#include "game/core/world/ZDGameManager.h"

namespace {
// While the window is up, losing the focus is no reason to save and leave the room. Mostly the phone shows no window.
Task<> ReviewFlow() {
    Task<std::string> request = Services::ReviewWindow().Request();
    std::string info;
    bool failed = false;
    try {
        info = co_await request;
    } catch (...) {
        failed = true;
    }
    if (failed || info.empty()) {
        Log::Info(failed ? "Cannot show review window" : "playReviewInfo is null");
        co_return;
    }
    while (WouldDisturb()) co_await NextFrame();
    Ref<ZDGameManager> game = ZDGameManager::Instance();
    if (game) game->listenToFocusUnfocus = false;
    Log::Info("Should Show review");
    try {
        Task<> launch = Services::ReviewWindow().Launch(info);
        co_await launch;
    } catch (...) {
        Log::Info("Something happened at review!");
    }
    if (game) game->listenToFocusUnfocus = true;
}
}

bool InAppRating::CanShowRatingWindow() {
    if (Device::Current().apiLevel > 21) return true;
    Log::Info("Android version not supported for review.");
    return false;
}

void InAppRating::RequestRatingWindow() { ReviewFlow(); }
