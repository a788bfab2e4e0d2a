#pragma once
#include "game/services/remote/CustomRemoteConfig.h"

class ScriptableAdNetworks;

/// Lets a remote value overwrite one priority list. An empty or damaged value changes nothing.
class RemoteAdsPriority : public CustomRemoteConfig {
public:
    Ref<ScriptableAdNetworks> scriptableAdNetworks;

    void FromJson(const std::string& value) override;

private:
    static void Describe(TypeBuilder<RemoteAdsPriority>& type);
    friend TypeAccess;
};
