#pragma once
#include <algorithm>
#include <functional>
#include <map>
#include "game/services/ads/system/IInitializeAdSystem.h"

/// Knows every ad unit of the app, and answers which one of a kind should be shown now.
class AdSystem : public Tracked {
public:
    enum class InitializeState : int32_t {
        None,
        Initializing,
        Initialized,
        NoActiveNetworks,
        NoSdks,
        Canceled,
        Failed
    };
    using Installers = std::vector<std::pair<std::shared_ptr<IInitializeAdSystem>, std::string>>;  // with network names
    using InitializedDelegate = Event<>;

    InitializeState InitState = InitializeState::None;
    Event<> RefreshState;               // a unit's load state, priority or enabled flag changed
    InitializedDelegate OnInitialized;  // while the state is still `Initializing`

    static AdSystem& Instance();

    /// Installs the declared networks that can be used here. A second call installs them anew.
    static Task<> InstallAsync();
    Task<bool> InitializeAsync(Installers installers, CancelToken token);

    /// The units of that kind, the preferred ones first.
    template <class T> std::vector<std::shared_ptr<T>> Get(const std::function<bool(T&)>& filter = {}) const {
        std::vector<std::shared_ptr<T>> found;
        for (const auto& unit : _ads)
            if (auto ad = std::dynamic_pointer_cast<T>(unit); ad && (!filter || filter(*ad))) found.push_back(ad);
        std::ranges::stable_sort(found, {}, [this](const auto& ad) { return GetPriority(ad); });
        return found;
    }
    /// The most preferred unit of that kind that can be shown now, or null.
    template <class T> std::shared_ptr<T> TryGetLoaded() const {
        for (const auto& ad : Get<T>())
            if (ad->CanBeDisplayed()) return ad;
        return nullptr;
    }

    /// A lower number is preferred; a unit that was never given one counts as 0.
    int GetPriority(const std::shared_ptr<IAd>& ad) const;
    void SetPriority(const std::shared_ptr<IAd>& ad, int value);
    void SetActive(const std::shared_ptr<IAd>& ad, bool active);

private:
    AdList _ads;
    std::map<std::shared_ptr<IAd>, int32_t> _priorityData;

    Task<> Install(std::shared_ptr<IInitializeAdSystem> installer, std::string networkName, CancelToken token);
    void LoadStateChanged(AdLoadState) { RefreshState.Raise(); }
};
