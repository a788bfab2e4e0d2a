#pragma once
#include <optional>
#include <stdexcept>
#include "engine/core/Storage.h"
#include "game/promotion/IFileClient.h"

struct InternetNotReachableException : std::runtime_error {
    InternetNotReachableException() : runtime_error("Internet not reachable") {}
};

namespace FileClientExtensions {
/// Fills `data`, which has to outlive the task. False: there is no such file, or it does not fit (logged).
Task<bool> ReadJsonAsync(Ref<IFileClient> client, std::string key, CancelToken token, void* data,
                         const Storage* storage);

template <class T>
Task<std::optional<T>> LoadObjectFromJsonAsync(Ref<IFileClient> client, std::string key, CancelToken token) {
    T data{};
    Task<bool> read = ReadJsonAsync(client, key, token, &data, &StorageOf<T>());
    if (co_await read) co_return data;
    co_return std::nullopt;
}
}
