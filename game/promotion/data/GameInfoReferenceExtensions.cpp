#include "game/promotion/data/GameInfoReferenceExtensions.h"
#include "engine/core/Log.h"
#include "game/promotion/client/FileClientExtensions.h"

namespace {
/// Takes the outcome of a load that nobody waits for any more; otherwise its error would be logged as unhandled.
Task<> AbandonLoad(Task<std::optional<GameInfo>> load) {
    try {
        co_await load;
    } catch (const std::exception&) {
    }
}
}

Task<std::vector<ResolvedGameInfo>>
GameInfoReferenceExtensions::LoadInfosAsync(std::vector<GameInfoReference> references, Ref<IFileClient> fileClient,
                                            CancelToken cancellationToken, bool trySync) {
    std::vector<Task<std::optional<GameInfo>>> loads;
    for (const GameInfoReference& reference : references)
        loads.push_back(FileClientExtensions::LoadObjectFromJsonAsync<GameInfo>(fileClient, reference.GameInfoKey,
                                                                                cancellationToken, trySync));
    std::vector<ResolvedGameInfo> games;
    bool isOffline = false;
    try {
        co_await FileClientExtensions::WaitForMost(loads, cancellationToken);
        for (size_t i = 0; i < loads.size(); ++i) {
            std::optional<GameInfo> info;
            try {
                if (loads[i].IsDone()) info = loads[i].Result();
            } catch (const InternetNotReachableException&) {
                isOffline = true;
                continue;
            }
            if (!info) {
                Log::Error("Could not get game info! " + references[i].GameInfoKey);
                if (!loads[i].IsDone()) AbandonLoad(loads[i]);
                continue;
            }
            games.emplace_back(std::make_shared<GameInfoReference>(std::move(references[i])),
                               std::make_shared<GameInfo>(std::move(*info)));
        }
        if (isOffline && games.empty()) throw InternetNotReachableException();
    } catch (...) {
        for (const auto& load : loads) AbandonLoad(load);
        throw;
    }
    co_return games;
}
