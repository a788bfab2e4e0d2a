#pragma once
#include <memory>
#include <optional>
#include "engine/core/Ref.h"
#include "engine/scene/tasks/CancelSource.h"
#include "game/core/Engine.h"

class DestroyNotifyComponent;

/// Gives a token that is cancelled when the app shuts down. Any use after `Dispose` throws std::logic_error.
class AppPlayingTokenSource : public Tracked {
public:
    static std::unique_ptr<AppPlayingTokenSource> Create();

    CancelToken Token();
    void Cancel();
    void Dispose();  // cancels nothing; destroying the source does the same

private:
    static inline Ref<DestroyNotifyComponent> _tracker;  // on an object that only the end of the app destroys
    std::optional<CancelSource> _source{std::in_place};
    Ref<DestroyNotifyComponent> _comp;

    void ThrowIfDisposed(const char* attempt) const;
    void StopListening();
};
