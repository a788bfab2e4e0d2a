#include "engine/device/Web.h"
#include <SDL.h>
#include <algorithm>
#include <curl/curl.h>
#include <filesystem>
#include <list>
#include <optional>
#include "engine/core/Log.h"
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/scene/tasks/TaskSource.h"

namespace engine {

namespace {

/// One request with everything that the library reads until it is over.
class WebTransfer {
public:
    CURL* const handle = curl_easy_init();
    CancelToken token;
    TaskSource<WebAnswer> source;
    std::optional<CURLcode> outcome;  // once the library is done with it

    WebTransfer(const WebRequest& request, bool isPost, CancelToken token, std::shared_ptr<IWebReceiver> receiver)
        : token(std::move(token)), receiver(std::move(receiver)), largestAnswer(request.largestAnswer) {
        curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, 10L);
        curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, static_cast<long>(request.seconds * 1000));
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 100L);  // bytes a second
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, 10L);
        curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, errorText);
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
        curl_easy_setopt(
            handle, CURLOPT_WRITEFUNCTION, +[](char* data, size_t size, size_t count, void* self) -> size_t {
                try {
                    if (!static_cast<WebTransfer*>(self)->HasRoom(size * count)) return 0;
                    auto* bytes = reinterpret_cast<std::byte*>(data);
                    auto& body = static_cast<WebTransfer*>(self)->answer.body;
                    body.insert(body.end(), bytes, bytes + size * count);
                    return size * count;
                } catch (...) {  // no memory left; errors must not cross the library
                    return 0;
                }
            });
        curl_easy_setopt(handle, CURLOPT_HEADERDATA, this);
        curl_easy_setopt(
            handle, CURLOPT_HEADERFUNCTION, +[](char*, size_t size, size_t count, void* self) -> size_t {
                return static_cast<WebTransfer*>(self)->HasRoom(size * count) ? size * count : 0;
            });
        for (const WebField& header : request.headers) AddHeader(header.name + ": " + header.value);
        AddHeader("Expect:");  // or a large body would wait a second for permission
        curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headers);
        if (!isPost) return;
        if (request.parts.empty()) SetForm(request.form);
        else SetParts(request.parts);
    }
    WebTransfer(const WebTransfer&) = delete;
    ~WebTransfer() {
        curl_easy_cleanup(handle);
        curl_mime_free(parts);
        curl_slist_free_all(headers);
    }

    /// Passes on what has happened since the last frame; true when the request is over. The receiver is called here
    /// and not from inside the library, which takes no new request while it calls back.
    bool Report() {
        try {
            long status = 0;
            curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
            answer.status = static_cast<int>(status);
            if (!outcome && token.IsCancelled()) throw Cancelled();
            if (receiver) Deliver();
            if (!outcome) return false;
            if (*outcome != CURLE_OK) throw Trouble();
            if (curl_header * etag; curl_easy_header(handle, "ETag", 0, CURLH_HEADER, -1, &etag) == CURLHE_OK)
                answer.etag = etag->value;
            if (receiver) receiver->CompleteContent();
            source.Succeed(std::move(answer));
        } catch (...) {
            source.Fail(std::current_exception());
        }
        return true;
    }

    /// A server may close a connection that it has kept open just when the next request is on its way.
    bool BeginsAgain(CURLcode result) {
        long connections = 0;
        curl_easy_getinfo(handle, CURLINFO_NUM_CONNECTS, &connections);
        if (result != CURLE_SEND_ERROR || connections > 0 || arrived > 0) return false;
        curl_easy_setopt(handle, CURLOPT_FRESH_CONNECT, 1L);
        return true;
    }

private:
    // An announced length is no promise, so what counts is what has arrived.
    bool HasRoom(size_t more) { return (arrived += more) <= largestAnswer; }

    WebError Trouble() const {
        if (arrived > largestAnswer)
            return {"The answer is larger than " + std::to_string(largestAnswer) + " bytes", answer.status, true};
        // errorText holds the first trouble, which may have been overcome since.
        if (*outcome == CURLE_OPERATION_TIMEDOUT || *outcome == CURLE_TOO_MANY_REDIRECTS)
            return {curl_easy_strerror(*outcome), answer.status, true};
        return {*errorText ? errorText : curl_easy_strerror(*outcome), answer.status};
    }

    void Deliver() {
        Bytes piece = std::exchange(answer.body, {});
        if (piece.empty() || !answer.IsSuccess()) return;
        curl_off_t length = -1;
        curl_easy_getinfo(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        if (!std::exchange(hasDelivered, true) && length >= 0)
            receiver->ReceiveContentLengthHeader(static_cast<uint64_t>(length));
        receiver->ReceiveData(piece);
    }

    void AddHeader(const std::string& line) { headers = curl_slist_append(headers, line.c_str()); }

    void SetForm(const std::vector<WebField>& form) {
        std::string body;
        for (const WebField& field : form)
            body += (body.empty() ? "" : "&") + Escaped(field.name) + "=" + Escaped(field.value);
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE, static_cast<long>(body.size()));
        curl_easy_setopt(handle, CURLOPT_COPYPOSTFIELDS, body.c_str());
    }
    std::string Escaped(const std::string& text) {
        char* escaped = curl_easy_escape(handle, text.c_str(), static_cast<int>(text.size()));
        std::string result = escaped;
        curl_free(escaped);
        return result;
    }
    void SetParts(const std::vector<WebPart>& all) {
        parts = curl_mime_init(handle);
        for (const WebPart& given : all) {
            curl_mimepart* part = curl_mime_addpart(parts);
            curl_mime_name(part, given.name.c_str());
            if (!given.fileName.empty()) curl_mime_filename(part, given.fileName.c_str());
            if (!given.contentType.empty()) curl_mime_type(part, given.contentType.c_str());
            curl_mime_data(part, reinterpret_cast<const char*>(given.content.data()), given.content.size());
        }
        curl_easy_setopt(handle, CURLOPT_MIMEPOST, parts);
    }

    std::shared_ptr<IWebReceiver> receiver;
    bool hasDelivered = false;
    const uint64_t largestAnswer;
    uint64_t arrived = 0;  // bytes
    WebAnswer answer;
    curl_slist* headers = nullptr;
    curl_mime* parts = nullptr;
    char errorText[CURL_ERROR_SIZE] = "";
};

std::list<WebTransfer> webTransfers;

CURLM* AllTransfers() {
    static CURLM* all = (curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init());
    return all;
}

void Remove(std::list<WebTransfer>::iterator transfer) {
    curl_multi_remove_handle(AllTransfers(), transfer->handle);
    webTransfers.erase(transfer);
}

Task<WebAnswer> BeginTransfer(const WebRequest& request, bool isPost, CancelToken token,
                              std::shared_ptr<IWebReceiver> receiver) {
    if (Device::Current().network == "none") {
        TaskSource<WebAnswer> source;
        source.Fail(std::make_exception_ptr(WebError("There is no network", 0)));
        return source.GetTask();
    }
    CURLM* all = AllTransfers();
    WebTransfer& transfer = webTransfers.emplace_back(request, isPost, std::move(token), std::move(receiver));
    curl_multi_add_handle(all, transfer.handle);
    return transfer.source.GetTask();
}

}

Task<WebAnswer> Web::Send(WebRequest request, CancelToken token) {
    return BeginTransfer(request, true, std::move(token), nullptr);
}

Task<WebAnswer> Web::Get(WebRequest request, CancelToken token, std::shared_ptr<IWebReceiver> receiver) {
    return BeginTransfer(request, false, std::move(token), std::move(receiver));
}

bool Web::Transfer() {
    if (webTransfers.empty()) return false;
    int running = 0, left = 0;
    if (App::isDriven)
        curl_multi_poll(AllTransfers(), nullptr, 0, 20, nullptr);  // no sleep between its frames gives servers time
    curl_multi_perform(AllTransfers(), &running);
    while (CURLMsg* message = curl_multi_info_read(AllTransfers(), &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        const CURLcode result = message->data.result;
        auto transfer = std::ranges::find(webTransfers, message->easy_handle, &WebTransfer::handle);
        if (transfer->BeginsAgain(result)) {
            curl_multi_remove_handle(AllTransfers(), transfer->handle);
            curl_multi_add_handle(AllTransfers(), transfer->handle);
        } else transfer->outcome = result;
    }
    for (auto next = webTransfers.begin(); next != webTransfers.end();) {
        auto transfer = next++;
        if (transfer->Report()) Remove(transfer);
    }
    return true;  // also after the last one: whoever waited for it may send the next in this frame
}

static void ShowInBrowser(const std::string& address) {
    Log::Info("Opened " + address);
    if (!App::isDriven && SDL_OpenURL(address.c_str()) != 0)
        Log::Error(std::string("There is no browser: ") + SDL_GetError());
}

void Web::Open(const std::string& address) {
    if (!address.starts_with("https://") && !address.starts_with("http://"))
        return Log::Error("This is no web page: " + address);
    ShowInBrowser(address);
}

void Web::OpenOwnPage(const std::string& page) {
    const Files::Path file = Files::FindContent(page);
    if (file.empty()) return Log::Error("There is no page " + page);
    ShowInBrowser(std::filesystem::absolute(file));
}

}
