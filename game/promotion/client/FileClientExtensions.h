#pragma once
#include <algorithm>
#include <memory>
#include <optional>
#include "engine/core/Storage.h"
#include "game/promotion/client/IFileClient.h"

class AssetBundle;

/// What callers want of a key: a record, a picture, a bundle. Each answers none for a file that is not to be had, and
/// for a damaged one, which costs a line of the log. Where the device has no network and so no file,
/// they throw `InternetNotReachableException`.
namespace FileClientExtensions {

/// The file alone, under the same rule.
Task<std::string> FetchAsync(Ref<IFileClient> client, GetFileParameters parameters, CancelToken token);

/// Fills `data`, which has to outlive the task and is left to a worker meanwhile, unless `trySync`.
Task<bool> ReadJsonAsync(Ref<IFileClient> client, std::string key, CancelToken token, void* data,
                         const Storage* storage, bool trySync = false);

template <class T>
Task<std::optional<T>> LoadObjectFromJsonAsync(Ref<IFileClient> client, std::string key, CancelToken token,
                                               bool trySync = false) {
    T data{};
    Task<bool> read = ReadJsonAsync(client, key, token, &data, &StorageOf<T>(), trySync);
    if (co_await read) co_return data;
    co_return std::nullopt;
}

/// Waits until all loads have ended. Once one has, it gives the others only a few seconds: a file that does not come
/// costs only itself.
template <class T> Task<> WaitForMost(std::vector<Task<T>> loads, CancelToken token) {
    constexpr float Patience = 3;
    for (float wait = 0; wait < Patience; wait += Clock::FrameTime) {
        const auto ended = std::ranges::count_if(loads, &Task<T>::IsDone);
        if (ended == std::ssize(loads)) co_return;
        if (ended == 0) wait = 0;
        co_await NextFrame(token);
    }
}

/// From a PNG file, shrunk when that is larger than any banner needs. The caller has to destroy it. A cancelled load
/// makes none. With `trySync` a file that the client has is shown in this frame, unless it would hold the frame up.
Task<Ref<Texture>> CreateTextureFromKeyAsync(Ref<IFileClient> client, std::string key, bool nonReadable,
                                             CancelToken token, bool trySync = false);

Task<std::shared_ptr<AssetBundle>> LoadBundleFromKeyAsync(Ref<IFileClient> client, std::string key, CancelToken token);

}
