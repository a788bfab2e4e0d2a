#pragma once
#include <optional>
#include "engine/scene/frame/FrameStep.h"
#include "game/core/Engine.h"

/// Freezes the game from the next frame on, for as long as it lives. Only tasks go on, so a task has to end it.
class GamePauser {
public:
    [[nodiscard]] static GamePauser Pause();

    GamePauser(GamePauser&& other) noexcept;
    ~GamePauser() { Dispose(); }
    void Dispose();  // the first call counts

private:
    std::optional<FrameStep> _loop;  // that ran before

    explicit GamePauser(FrameStep loop) : _loop(std::move(loop)) {}
};
