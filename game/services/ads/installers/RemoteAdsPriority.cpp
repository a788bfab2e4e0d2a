#include "game/services/ads/installers/RemoteAdsPriority.h"
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/device/json/Json.h"
#include "engine/device/json/JsonValue.h"
#include "game/services/ads/installers/ScriptableAdNetworks.h"

void RemoteAdsPriority::FromJson(const std::string& value) {
    if (value.empty()) return;
    const JsonValue remote = Json::Read<JsonValue>(value);
    if (!remote.As<JsonValue::Map>()) throw std::invalid_argument("a priority list has to be a JSON object");
    // Only the list is taken: the asset's other fields, such as its name, are not the server's to change.
    if (const JsonValue* info = remote.Find("info"))
        scriptableAdNetworks->info = Json::Read<std::vector<AdNetworkInfo>>(Json::Write(*info));
}

void RemoteAdsPriority::Describe(TypeBuilder<RemoteAdsPriority>& type) {
    type.Name("Game", "RemoteAdsPriority");
    type.Base<CustomRemoteConfig>();
    type.Field("scriptableAdNetworks", &RemoteAdsPriority::scriptableAdNetworks);
}
template struct Registered<RemoteAdsPriority>;
