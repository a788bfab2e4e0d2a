#include "game/promotion/client/FileClientExtensions.h"
#include <algorithm>
#include <cmath>
#include <iconv.h>
#include "engine/core/Letters.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/device/json/JsonError.h"
#include "engine/render/Texture.h"
#include "engine/render/files/Png.h"
#include "engine/scene/tasks/OnWorker.h"
#include "game/promotion/blueprints/AssetBundle.h"

namespace {
constexpr size_t MostServedValues = 20'000;  // of a record, of which dozens are kept; ours have 200 at most
constexpr int LongestServedSide = 4096;      // beyond that a picture is refused
constexpr int LargestPicture = 1280 * 720;   // pixels; a larger one is shrunk, because dozens are shown at once

/// A text that begins with the byte-order mark of UTF-16 or UTF-32 is converted; the parser knows that of UTF-8.
std::string AsUtf8(std::string text) {
    using namespace std::string_view_literals;
    const bool is32 = text.starts_with("\xFF\xFE\0\0"sv) || text.starts_with("\0\0\xFE\xFF"sv);
    if (!is32 && !text.starts_with("\xFF\xFE") && !text.starts_with("\xFE\xFF")) return text;
    iconv_t converter = iconv_open("UTF-8", is32 ? "UTF-32" : "UTF-16");
    if (converter == reinterpret_cast<iconv_t>(-1)) return text;
    std::string converted(2 * text.size(), '\0');
    char *from = text.data(), *to = converted.data();
    size_t left = text.size(), room = converted.size();
    iconv(converter, &from, &left, &to, &room);  // where it stops early, the parser complains
    iconv_close(converter);
    converted.resize(converted.size() - room);
    return converted;
}

bool ReadServedRecord(const std::string& path, const std::string& key, void* data, const Storage& storage) {
    const std::string text = AsUtf8(Files::ReadText(path));
    try {
        Json::ReadOver(text, data, storage, MostServedValues);
        return true;
    } catch (const JsonError& error) {
        const std::string beginning(Letters::First(text, 500));
        Log::Error("Failed to parse json at location:" + key + " value: " + beginning + " exception : " + error.what());
        return false;
    }
}

double ShareOfLargest(const Bytes& picture) {
    const Png::Pixels size = Png::ReadSize(picture);
    return static_cast<double>(size.width) * size.height / LargestPicture;
}

/// Without bytes when the file is damaged.
Png::Pixels ReadServedPicture(const Bytes& file, const std::string& key) {
    try {
        const Png::Pixels size = Png::ReadSize(file);
        if (std::min(size.width, size.height) <= 0) throw std::runtime_error("it is no PNG file");
        if (std::max(size.width, size.height) > LongestServedSide) throw std::runtime_error("it is too large");
        const double share = ShareOfLargest(file);
        return share > 1 ? Png::ReadShrunk(file, static_cast<int>(std::ceil(std::sqrt(share)))) : Png::Read(file);
    } catch (const std::runtime_error& error) {
        Log::Error("The picture " + key + " is damaged: " + error.what());
        return {};
    }
}
}

Task<std::string> FileClientExtensions::FetchAsync(Ref<IFileClient> client, GetFileParameters parameters,
                                                   CancelToken token) {
    if (parameters.Key.empty()) throw std::invalid_argument("key");
    const bool wasOffline = Device::Current().network == "none";
    std::string path = co_await client->GetFileAsync(parameters, token);
    if (token.IsCancelled()) throw Cancelled();
    if (path.empty() && (wasOffline || Device::Current().network == "none")) throw InternetNotReachableException();
    co_return path;
}

Task<bool> FileClientExtensions::ReadJsonAsync(Ref<IFileClient> client, std::string key, CancelToken token, void* data,
                                               const Storage* storage, bool trySync) {
    if (key.empty()) co_return false;
    std::string path = co_await FetchAsync(client, GetFileParameters(key), token);
    if (path.empty()) co_return false;
    std::function<bool()> read = [=] { return ReadServedRecord(path, key, data, *storage); };
    bool fits = false;
    if (trySync) fits = read();
    else fits = co_await OnWorker(read);
    if (token.IsCancelled()) throw Cancelled();
    if (!fits && client) client->ReportDamaged(key);
    co_return fits;
}

Task<Ref<Texture>> FileClientExtensions::CreateTextureFromKeyAsync(Ref<IFileClient> client, std::string key,
                                                                   bool nonReadable, CancelToken token, bool trySync) {
    std::string path = co_await FetchAsync(client, GetFileParameters(key), token);
    if (path.empty()) co_return nullptr;
    std::function<Png::Pixels()> read = [=] { return ReadServedPicture(Files::ReadAll(path), key); };
    Png::Pixels atOnce;
    std::optional<Task<Png::Pixels>> later;
    if (trySync && ShareOfLargest(Files::ReadAll(path)) <= 1) atOnce = read();
    else later = OnWorker(read);
    while (later && !later->IsDone()) co_await NextFrame();  // awaiting it would copy the pixels
    if (token.IsCancelled()) throw Cancelled();
    const Png::Pixels& pixels = later ? later->Result() : atOnce;
    if (pixels.bytes.empty()) {
        if (client) client->ReportDamaged(key);
        co_return nullptr;
    }
    Texture* texture = Texture::Create(key, pixels.width, pixels.height, PixelFormat::Bytes, false, pixels.bytes);
    if (nonReadable) texture->DropPixels();
    co_return texture;
}

Task<std::shared_ptr<AssetBundle>> FileClientExtensions::LoadBundleFromKeyAsync(Ref<IFileClient> client,
                                                                                std::string key, CancelToken token) {
    std::string path = co_await FetchAsync(client, GetFileParameters(key), token);
    if (path.empty()) co_return nullptr;
    std::function<std::shared_ptr<ResourceBundle>()> open = [=]() -> std::shared_ptr<ResourceBundle> {
        try {
            return AssetBundle::Open(path);
        } catch (const std::runtime_error& error) {
            Log::Error("Could not load the bundle " + key + ": " + error.what());
            return nullptr;
        }
    };
    std::shared_ptr<ResourceBundle> file = co_await OnWorker(open);
    if (token.IsCancelled()) throw Cancelled();
    if (file) co_return std::make_shared<AssetBundle>(key, file);
    if (client) client->ReportDamaged(key);
    co_return nullptr;
}
