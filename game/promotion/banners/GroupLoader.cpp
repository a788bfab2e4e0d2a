#include "game/promotion/banners/GroupLoader.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/promotion/client/FileClientCore.h"
#include "game/promotion/client/FileClientExtensions.h"
#include "game/promotion/data/DynamicPropertiesExtensions.h"
#include "game/promotion/data/GameInfoReferenceExtensions.h"
#include "game/promotion/events/CrossPromoCoreBehaviour.h"
#include "game/promotion/installs/ApplicationHandler.h"

void GroupLoader::Start() {
    if (_groupKey.empty()) throw std::invalid_argument("_groupKey");
    if (!CrossPromoCore) throw std::invalid_argument("CrossPromoCore");
    if (!FileClientCore) throw std::invalid_argument("FileClientCore");
    if (!Events) {
        Log::Info("events groupLoader is null", this);
        throw std::invalid_argument("Events");
    }
    CrossPromoCore->SubscribeGroupChange(this, &GroupLoader::Updated, _groupKey);
}

void GroupLoader::Updated(GamesGroup::Pointer group) {
    std::exchange(_tokenSource, CancelSource()).Cancel();
    Group = group;
    if (!DynamicPropertiesExtensions::IsOn(*group, _enabledPropertyKey, true))
        return Log::Info("Won t show " + group->GroupKey + " group because its disabled");
    if (ShouldShow(*group)) KeepTrying(group, _tokenSource.Token());
}

// A cached configuration may name games that are not cached, and it is not delivered again when the network returns.
Task<> GroupLoader::KeepTrying(GamesGroup::Pointer group, CancelToken token) {
    while (!token.IsCancelled()) {
        try {
            co_await LoadGames(group, token);
            co_return;
        } catch (const InternetNotReachableException&) {
        } catch (...) {
            if (IsAlive()) Log::Exception(std::current_exception(), this);
            co_return;
        }
        do co_await Seconds(2, token);
        while (Device::Current().network == "none");
    }
}

Task<> GroupLoader::LoadGames(GamesGroup::Pointer group, CancelToken token) {
    auto load = GameInfoReferenceExtensions::LoadInfosAsync(group->Items, FileClient(), token);
    std::vector<ResolvedGameInfo> games = co_await load;
    if (token.IsCancelled()) throw Cancelled();
    DynamicPropertiesExtensions::CheckRandomize(*group, games, _randomizeItemsPropertyKey);
    DynamicPropertiesExtensions::CheckOrder(
        *group, games, _orderNewGames, [&](const ResolvedGameInfo& game) { return game.IsOn(_newGamePropertyKey); });
    InitializeList(games);
    co_await PrepareAsync(group, token);
    if (token.IsCancelled()) throw Cancelled();
    UseShownGames();
}

void GroupLoader::InitializeList(const std::vector<ResolvedGameInfo>& games) {
    _shownGames.clear();
    for (const ResolvedGameInfo& game : games) {
        if (ShouldShowGame(*game.Reference, *game.Info)) _shownGames.push_back(game);
        if (std::ssize(_shownGames) == _shownGamesNumber) break;
    }
}

bool GroupLoader::ShouldShowGame(const GameInfoReference&, const GameInfo& info) {
    const Device& device = Device::Current();
    if (info.BundleIdentifier == device.app) return false;
    if (_showInstalledApps) return true;
    if (device.platform == "Android") return !ApplicationHandler::IsAppInstalled(info.BundleIdentifier);
    if (device.platform != "iOS") return true;
    if (auto* scheme = DynamicPropertiesExtensions::TryGetProperty<StringDynamicProperty>(info, _urlSchemeKey))
        return !ApplicationHandler::IsAppInstalled(scheme->Value);
    Log::Error("Could not get url scheme for " + info.PublicName);
    return true;
}

Task<> GroupLoader::PrepareAsync(GamesGroup::Pointer, CancelToken) { co_return; }

Task<> GroupLoader::Prefetch(std::function<std::string(const GameInfo&)> keyOf, CancelToken token) {
    const std::vector<ResolvedGameInfo> games = _shownGames;
    std::vector<Task<std::string>> loads;
    for (const ResolvedGameInfo& game : games) {
        GetFileParameters file(keyOf(*game.Info));
        loads.push_back(FileClient()->GetFileAsync(file, token));
    }
    co_await FileClientExtensions::WaitForMost(loads, token);
    for (size_t i = 0; !token.IsCancelled() && i < games.size(); ++i)
        if (!loads[i].IsDone()) LeaveOut(*games[i].Info);
}

void GroupLoader::LeaveOut(const GameInfo& game) {
    std::erase_if(_shownGames, [&](const ResolvedGameInfo& shown) { return shown.Info.get() == &game; });
}

void GroupLoader::Describe(TypeBuilder<GroupLoader>& type) {
    type.Name("Game", "CrossPromo.GroupLoader");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_groupKey", &GroupLoader::_groupKey);
    type.Field("_newGamePropertyKey", &GroupLoader::_newGamePropertyKey);
    type.Field("_shownGamesNumber", &GroupLoader::_shownGamesNumber);
    type.Field("_enabledPropertyKey", &GroupLoader::_enabledPropertyKey);
    type.Field("_randomizeItemsPropertyKey", &GroupLoader::_randomizeItemsPropertyKey);
    type.Field("_orderNewGames", &GroupLoader::_orderNewGames);
    type.Field("_urlSchemeKey", &GroupLoader::_urlSchemeKey);
    type.Field("_showInstalledApps", &GroupLoader::_showInstalledApps);
}
template struct Registered<GroupLoader>;
