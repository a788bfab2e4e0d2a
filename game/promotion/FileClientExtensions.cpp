#include "game/promotion/FileClientExtensions.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Json.h"
#include "engine/device/JsonError.h"
#include "engine/scene/OnWorker.h"

static Task<std::string> ReadBeside(const std::string& path) {
    auto read = [path] { return Files::ReadText(path); };
    return OnWorker(read);
}

Task<bool> FileClientExtensions::ReadJsonAsync(Ref<IFileClient> client, std::string key, CancelToken token, void* data,
                                               const Storage* storage) {
    Task<std::string> file = client->GetFileAsync(key, token);
    std::string path = co_await file;
    if (path.empty()) {
        if (Device::Current().network == "none") throw InternetNotReachableException();
        co_return false;
    }
    Task<std::string> reading = ReadBeside(path);
    std::string text = co_await reading;
    if (token.IsCancelled()) throw Cancelled();
    try {
        Json::ReadOver(text, data, *storage);
        co_return true;
    } catch (const JsonError& error) {
        Log::Error("Failed to parse json at location:" + key + " value: " + text + " exception : " + error.what());
        co_return false;
    }
}
