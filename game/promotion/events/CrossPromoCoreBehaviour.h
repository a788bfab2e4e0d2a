#pragma once
#include <map>
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "engine/scene/tasks/Task.h"
#include "game/promotion/data/CrossPromoConfiguration.h"

class FileClientCore;

/// The root of a scene's promotion. It loads the configuration once, trying again until there is one, and hands each
/// group to the banners that follow its key.
class CrossPromoCoreBehaviour : public Component {
public:
    Ref<FileClientCore> _fileClientCore;
    /// Content keys, in which "{0}" stands for this app's package.
    std::string FallbackConfigurationKey, AndroidConfigurationKey, IosConfigurationKey;

    CrossPromoConfiguration::Pointer Configuration;  // null until the first has come
    Event<CrossPromoConfiguration::Pointer> ConfigurationChanged;

    std::string GetConfigurationKey() const;
    Task<CrossPromoConfiguration::Pointer> UpdateConfigAsync(std::string configurationKey,
                                                             CancelToken cancellationToken);
    void UpdateGroups(CrossPromoConfiguration::Pointer configuration);

    /// Calls at once if the group is known already.
    template <class L, class M>
    void SubscribeGroupChange(L* listener, void (M::*callback)(GamesGroup::Pointer), const std::string& key) {
        StateData& state = GetStateData(key);
        state.Callbacks.Add(listener, callback);
        if (state.CurrentValue) (listener->*callback)(state.CurrentValue);
    }
    template <class L, class M>
    void UnsubscribeGroupChange(L* listener, void (M::*callback)(GamesGroup::Pointer), const std::string& key) {
        GetStateData(key).Callbacks.Remove(listener, callback);
    }

protected:
    void Start() override { LoadConfiguration(_cancellationTokenSource.Token()); }
    void OnDestroyed() override { _cancellationTokenSource.Cancel(); }

private:
    struct StateData {
        Event<GamesGroup::Pointer> Callbacks;
        GamesGroup::Pointer CurrentValue, _oldGroup;

        void SendEvents();
    };

    CancelSource _cancellationTokenSource;
    std::map<std::string, StateData> _bannerListeners;

    StateData& GetStateData(const std::string& key) { return _bannerListeners[key]; }
    Task<> LoadConfiguration(CancelToken token);

    static void Describe(TypeBuilder<CrossPromoCoreBehaviour>& type);
    friend TypeAccess;
};
