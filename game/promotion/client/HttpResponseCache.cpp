#include "game/promotion/client/HttpResponseCache.h"
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "engine/device/Web.h"
#include "engine/scene/tasks/OnWorker.h"

// A stored answer is the address, the ETag and the body, with a line break after each of the first two.
Task<std::string> HttpResponseCache::GetAsync(std::string url, std::string rootFolder) {
    const std::string path = Files::Join(rootFolder, std::to_string(std::hash<std::string>()(url)));
    const std::string firstLine = url + "\n";
    std::function<std::string()> read = [path] {
        return Files::FileExists(path) ? Files::ReadText(path) : std::string();
    };
    const std::string stored = co_await OnWorker(read);
    const size_t tagEnd = stored.starts_with(firstLine) ? stored.find('\n', firstLine.size()) : stored.npos;

    WebRequest request(url);
    if (tagEnd != stored.npos)
        request.headers.push_back({"If-None-Match", stored.substr(firstLine.size(), tagEnd - firstLine.size())});
    WebAnswer answer = co_await Web::Get(request);
    if (answer.status == 304 && tagEnd != stored.npos) co_return stored.substr(tagEnd + 1);
    if (!answer.IsSuccess()) throw WebError(url + " answered " + std::to_string(answer.status), answer.status);

    std::string body(reinterpret_cast<const char*>(answer.body.data()), answer.body.size());
    if (answer.etag.empty()) co_return body;
    std::function<void()> store = [rootFolder, path, text = firstLine + answer.etag + "\n" + body] {
        Log::Try([&] {
            Files::CreateFolder(rootFolder);
            Files::Replace(path, text);
        });
    };
    co_await OnWorker(store);
    co_return body;
}
