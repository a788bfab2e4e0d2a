#include "game/promotion/client/IFileClient.h"
#include <filesystem>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"

const char* NameOf(InitializationState state) {
    static constexpr const char* names[] = {"NotInitialized", "NoInternet", "Initializing", "Initialized", "Failed"};
    return names[static_cast<int>(state)];
}

bool IFileClient::AcceptKey(const std::string& key) {
    const bool climbs = ("/" + key + "/").find("/../") != key.npos;
    if (!climbs && key.find_first_of(std::string_view("\\\0", 2)) == key.npos) return true;
    Log::Error("This content key leads out of its folder: " + key);
    return false;
}

Task<> IFileClient::PreprocessInPlace(std::string path, PreprocessDelegate preprocess, CancelToken token) {
    Task<std::string> processing = preprocess(path, token);
    std::string processed = co_await processing;
    if (processed != path) std::filesystem::rename(processed, path);
}

void Describe(TypeBuilder<IFileClient>& type) { type.Name("Game", "IFileClient"); }
template struct Registered<IFileClient>;
