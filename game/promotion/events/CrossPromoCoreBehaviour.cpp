#include "game/promotion/events/CrossPromoCoreBehaviour.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "game/promotion/client/FileClientCore.h"
#include "game/promotion/client/FileClientExtensions.h"
#include "game/promotion/texts/SimpleVarReplacer.h"

/// To what a page has room for, whatever a server sends.
static void CutToSize(CrossPromoConfiguration& configuration) {
    constexpr size_t MostGroups = 20, MostGames = 100;
    auto cut = [](auto& list, size_t most) { list.resize(std::min(list.size(), most)); };
    cut(configuration.Groups, MostGroups);
    for (GamesGroup& group : configuration.Groups) cut(group.Items, MostGames);
}

std::string CrossPromoCoreBehaviour::GetConfigurationKey() const {
    const Device& device = Device::Current();
    SimpleVarReplacer format;
    format.AddEntry("0", device.app);
    if (device.platform == "iOS") return format.Replace(IosConfigurationKey);
    return format.Replace(device.platform == "Android" ? AndroidConfigurationKey : FallbackConfigurationKey);
}

Task<> CrossPromoCoreBehaviour::LoadConfiguration(CancelToken token) {
    float pause = 10;  // a sick server is asked less and less often
    while (!token.IsCancelled()) {
        float wait = 2;
        try {
            const CrossPromoConfiguration::Pointer loaded = co_await UpdateConfigAsync(GetConfigurationKey(), token);
            if (loaded) co_return;
            wait = std::exchange(pause, 2 * pause);
        } catch (const InternetNotReachableException&) {
            Log::Warning("Internet not reachable!");
        }
        co_await Seconds(wait, token);
    }
}

Task<CrossPromoConfiguration::Pointer> CrossPromoCoreBehaviour::UpdateConfigAsync(std::string configurationKey,
                                                                                  CancelToken cancellationToken) {
    auto load = FileClientExtensions::LoadObjectFromJsonAsync<CrossPromoConfiguration>(
        _fileClientCore->FileClient(), configurationKey, cancellationToken);
    std::optional<CrossPromoConfiguration> loaded = co_await load;
    if (!loaded) {
        Log::Error("Failed to get cross promo config " + configurationKey);
        co_return nullptr;
    }
    CutToSize(*loaded);
    auto configuration = std::make_shared<const CrossPromoConfiguration>(std::move(*loaded));
    if (IsAlive()) UpdateGroups(configuration);
    co_return configuration;
}

void CrossPromoCoreBehaviour::UpdateGroups(CrossPromoConfiguration::Pointer configuration) {
    Configuration = configuration;
    for (const GamesGroup& group : configuration->Groups) {
        StateData& state = GetStateData(group.GroupKey);
        state.CurrentValue = GamesGroup::Pointer(configuration, &group);
        state.SendEvents();
    }
    ConfigurationChanged.Raise(configuration);
}

void CrossPromoCoreBehaviour::StateData::SendEvents() {
    if (std::exchange(_oldGroup, CurrentValue) != CurrentValue) Callbacks.Raise(CurrentValue);
}

void CrossPromoCoreBehaviour::Describe(TypeBuilder<CrossPromoCoreBehaviour>& type) {
    type.Name("Game", "CrossPromoCoreBehaviour");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_fileClientCore", &CrossPromoCoreBehaviour::_fileClientCore);
    type.Field("FallbackConfigurationKey", &CrossPromoCoreBehaviour::FallbackConfigurationKey);
    type.Field("AndroidConfigurationKey", &CrossPromoCoreBehaviour::AndroidConfigurationKey);
    type.Field("IosConfigurationKey", &CrossPromoCoreBehaviour::IosConfigurationKey);
}
template struct Registered<CrossPromoCoreBehaviour>;
