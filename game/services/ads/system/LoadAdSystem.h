#pragma once
#include <limits>
#include <optional>
#include <vector>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "game/services/ads/units/IAd.h"

/// Keeps one ad unit loaded: asks at once whenever it is empty, and again a minute after a failure.
class LoadAdSystem : public Component {
public:
    float RetryDelay = 60;
    float InitMinRandom = 0, InitMaxRandom = 0;  // bounds of the wait before the first attempt

    /// Makes the unit's loader, on an object that outlives scenes.
    static LoadAdSystem& Initialize(std::shared_ptr<IAd> ad);

    /// Lets the waiting loaders of that kind of unit try again in the next frame.
    template <class T = IAd> static void ResetAdSystemsRetryTimerValues() {
        for (const Ref<LoadAdSystem>& loader : _loadAdSystems)
            if (loader && dynamic_cast<T*>(loader->_ad.get())) loader->_retry = DueAtOnce;
    }

protected:
    void Start() override;
    void Update() override;
    void OnDestroyed() override { _cancellationTokenSource.Cancel(); }

private:
    static constexpr float DueAtOnce = std::numeric_limits<float>::max();

    float _retry = 0;  // an attempt is due when it reaches the delay
    std::shared_ptr<IAd> _ad;
    CancelSource _cancellationTokenSource;
    std::optional<Task<>> _loadTask;
    static inline std::vector<Ref<LoadAdSystem>> _loadAdSystems;

    void LoadStateChanged(AdLoadState) { UpdateState(); }
    void EnabledStateChanged(bool) { UpdateState(); }
    void UpdateState();
    Task<> LoadAdAsync();

    static void Describe(TypeBuilder<LoadAdSystem>& type);
    friend TypeAccess;
};
