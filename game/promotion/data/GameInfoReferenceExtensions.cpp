#include "game/promotion/data/GameInfoReferenceExtensions.h"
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
    try {
        for (size_t i = 0; i < loads.size(); ++i) {
            std::optional<GameInfo> info = co_await loads[i];
            if (!info) throw std::runtime_error("Could not get game info! " + references[i].GameInfoKey);
            games.emplace_back(std::make_shared<GameInfoReference>(std::move(references[i])),
                               std::make_shared<GameInfo>(std::move(*info)));
        }
    } catch (...) {
        for (const auto& load : loads) AbandonLoad(load);
        throw;
    }
    co_return games;
}
