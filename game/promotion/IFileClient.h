#pragma once
#include <string>
#include <vector>
#include "engine/scene/CancelToken.h"
#include "engine/scene/Task.h"
#include "game/core/Engine.h"

/// Content that does not come with the app, by keys like "Translations/English.json".
struct IFileClient {
    virtual Task<std::string> GetFileAsync(std::string key,
                                           CancelToken token) = 0;  // a file to read; empty: not to be had
    virtual Task<std::vector<std::string>> ListFilesAsync(std::string directory, CancelToken token) = 0;  // keys

protected:
    ~IFileClient() = default;
};
