#pragma once
#include "engine/device/json/JsonValue.h"
#include "engine/device/services/IRemoteConfig.h"

namespace engine {

/// Fetches its values from the local file that the device names. A value that is no text reads as its JSON.
class RemoteConfigStandIn : public IRemoteConfig {
public:
    Task<> Fetch() override;
    FetchInfo Info() const override { return info; }
    void Activate() override { active = fetched; }
    std::string Text(std::string_view key) const override;

private:
    FetchInfo info;
    JsonValue fetched, active;

    bool ReadValues(const std::string& file);
};

}
