#include "game/services/ads/config/MediatedNetwork.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/services/ads/networks/AdSdks.h"

void MediatedNetwork::AddFlag(std::string type, std::string key, std::string value) {
    _flags.push_back({std::move(type), std::move(key), std::move(value)});
}

void MediatedNetwork::Integrate(bool childDirected) const {
    for (const MediationNetworkFlag& flag : _flags) {
        std::string value = flag.Value;
        if (value.empty()) value = childDirected ? "true" : "false";
        Log::Info("MediationNetwork - " + flag.Key + " - " + value);
        AdSdks::Current().mediation->Configure("metaData." + flag.Key, value);
    }
}

void MediatedNetworkIntegrationHelper::Integrate(bool childDirected) const {
    for (const MediatedNetwork& network : networks) Integrate(network, childDirected);
}

void MediationNetworkFlag::Describe(TypeBuilder<MediationNetworkFlag>& type) {
    type.Name("Game", "MediationNetworkFlag");
    type.Field("Type", &MediationNetworkFlag::Type);
    type.Field("Key", &MediationNetworkFlag::Key);
    type.Field("Value", &MediationNetworkFlag::Value);
}
template struct Registered<MediationNetworkFlag>;

void MediatedNetwork::Describe(TypeBuilder<MediatedNetwork>& type) {
    type.Name("Game", "MediatedNetwork");
    type.Field("_name", &MediatedNetwork::_name);
    type.Field("_flags", &MediatedNetwork::_flags);
}
template struct Registered<MediatedNetwork>;
