#pragma once
#include "engine/core/Event.h"
#include "engine/device/services/IRemoteConfig.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class RemoteConfigList;

/// Fetches the remote configuration and hands each listed setting its value. A fetch that fails changes nothing.
class RemoteConfigHandler : public Component {
public:
    static inline Ref<RemoteConfigHandler> Instance;  // the last one that woke

    Event<> OnDataSet;

    bool HasValidRemoteData() const { return hasValidRemoteData; }
    Task<> FetchDataAsync();

protected:
    void Wake() override;

private:
    Ref<RemoteConfigList> _remoteConfigGame;
    bool _autoFetchData = false;
    bool hasValidRemoteData = false;

    void FetchComplete(const Task<>& fetchTask);
    void UpdateLocalValues(const IRemoteConfig& remoteConfig);

    static void Describe(TypeBuilder<RemoteConfigHandler>& type);
    friend TypeAccess;
};
