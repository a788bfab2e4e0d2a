#include "game/promotion/client/HttpResponseCache.h"
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "engine/device/Web.h"
#include "engine/scene/tasks/OnWorker.h"

/// With a checksum in front. A server that says "not modified" vouches for its own file, not for what a disk made of
/// it.
static std::string Sealed(const std::string& text) {
    return std::to_string(std::hash<std::string>()(text)) + "\n" + text;
}

// A stored answer is the address, the ETag and the body, with a line break after each of the first two.
Task<std::string> HttpResponseCache::GetAsync(std::string url, std::string rootFolder) {
    const std::string path = Files::Join(rootFolder, std::to_string(std::hash<std::string>()(url)));
    const std::string firstLine = url + "\n";
    std::function<std::string()> read = [path] {
        if (!Files::FileExists(path)) return std::string();
        const std::string file = Files::ReadText(path), text = file.substr(file.find('\n') + 1);
        return Sealed(text) == file ? text : std::string();
    };
    const std::string stored = co_await OnWorker(read);
    const size_t tagEnd = stored.starts_with(firstLine) ? stored.find('\n', firstLine.size()) : stored.npos;

    WebRequest request(url);
    if (tagEnd != stored.npos)
        request.headers.push_back({"If-None-Match", stored.substr(firstLine.size(), tagEnd - firstLine.size())});
    WebAnswer answer = co_await Web::Get(request);
    if (answer.status == 304 && tagEnd != stored.npos) co_return stored.substr(tagEnd + 1);
    if (!answer.IsSuccess()) throw WebError(url + " answered " + std::to_string(answer.status), answer.status);

    std::string body = ToText(answer.body);
    if (answer.etag.empty()) co_return body;
    std::function<void()> store = [rootFolder, path, text = firstLine + answer.etag + "\n" + body] {
        Log::Try([&] {
            Files::CreateFolder(rootFolder);
            Files::Replace(path, Sealed(text));
        });
    };
    co_await OnWorker(store);
    co_return body;
}
