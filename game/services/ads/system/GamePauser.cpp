#include "game/services/ads/system/GamePauser.h"
#include <utility>
#include "engine/scene/frame/FrameLoop.h"
#include "game/services/ads/system/PlayerLoopSystemUtils.h"

GamePauser GamePauser::Pause() {
    GamePauser pauser(FrameLoop::Current());
    FrameStep frozen = FrameLoop::Default();
    PlayerLoopSystemUtils::Cleanup(frozen, [](const std::string& step) { return step == "Tasks"; });
    FrameLoop::Install(std::move(frozen));
    return pauser;
}

GamePauser::GamePauser(GamePauser&& other) noexcept : _loop(std::exchange(other._loop, {})) {}

void GamePauser::Dispose() {
    if (_loop) FrameLoop::Install(*std::exchange(_loop, {}));
}
