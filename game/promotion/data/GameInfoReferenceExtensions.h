#pragma once
#include "game/promotion/client/IFileClient.h"
#include "game/promotion/data/ResolvedGameInfo.h"

namespace GameInfoReferenceExtensions {
/// Loads the records of all games side by side, and answers them in their order. One that is slow or missing is left
/// out. Fails only without a network, when none is cached.
Task<std::vector<ResolvedGameInfo>> LoadInfosAsync(std::vector<GameInfoReference> references,
                                                   Ref<IFileClient> fileClient, CancelToken cancellationToken,
                                                   bool trySync = false);
}
