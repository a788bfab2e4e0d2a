#include "engine/device/Web.h"
#include <SDL.h>
#include <algorithm>
#include <curl/curl.h>
#include <list>
#include "engine/core/Log.h"
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/scene/TaskSource.h"

namespace engine {

namespace {

/// One request with everything that the library reads until it is over.
class WebTransfer {
public:
    CURL* const handle = curl_easy_init();
    CancelToken token;
    TaskSource<WebAnswer> source;

    WebTransfer(const WebRequest& request, CancelToken token) : token(std::move(token)) {
        curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, 10L);
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, 30L);
        curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, errorText);
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
        curl_easy_setopt(
            handle, CURLOPT_WRITEFUNCTION, +[](char* data, size_t size, size_t count, void* self) -> size_t {
                try {
                    auto* bytes = reinterpret_cast<std::byte*>(data);
                    auto& body = static_cast<WebTransfer*>(self)->answer.body;
                    body.insert(body.end(), bytes, bytes + size * count);
                    return size * count;
                } catch (...) {  // no memory left; errors must not cross the library
                    return 0;
                }
            });
        for (const WebField& header : request.headers) AddHeader(header.name + ": " + header.value);
        AddHeader("Expect:");  // or a large body would wait a second for permission
        curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headers);
        if (request.isGet) curl_easy_setopt(handle, CURLOPT_HTTPGET, 1L);
        else if (request.parts.empty()) SetForm(request.form);
        else SetParts(request.parts);
    }
    WebTransfer(const WebTransfer&) = delete;
    ~WebTransfer() {
        curl_easy_cleanup(handle);
        curl_mime_free(parts);
        curl_slist_free_all(headers);
    }

    void End(CURLcode outcome) {
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        answer.status = static_cast<int>(status);
        if (outcome == CURLE_OK) source.Succeed(std::move(answer));
        else
            source.Fail(
                std::make_exception_ptr(WebError(*errorText ? errorText : curl_easy_strerror(outcome), answer.status)));
    }

private:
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

}

Task<WebAnswer> Web::Send(WebRequest request, CancelToken token) {
    if (Device::Current().network == "none") {
        TaskSource<WebAnswer> source;
        source.Fail(std::make_exception_ptr(WebError("There is no network", 0)));
        return source.GetTask();
    }
    CURLM* all = AllTransfers();
    WebTransfer& transfer = webTransfers.emplace_back(request, std::move(token));
    curl_multi_add_handle(all, transfer.handle);
    return transfer.source.GetTask();
}

bool Web::Transfer() {
    if (webTransfers.empty()) return false;
    int running = 0, left = 0;
    if (App::isDriven)
        curl_multi_poll(AllTransfers(), nullptr, 0, 20, nullptr);  // no sleep between its frames gives servers time
    curl_multi_perform(AllTransfers(), &running);
    while (CURLMsg* message = curl_multi_info_read(AllTransfers(), &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        auto ended = std::ranges::find(webTransfers, message->easy_handle, &WebTransfer::handle);
        ended->End(message->data.result);
        Remove(ended);
    }
    for (auto next = webTransfers.begin(); next != webTransfers.end();) {
        auto transfer = next++;
        if (!transfer->token.IsCancelled()) continue;
        transfer->source.Cancel();
        Remove(transfer);
    }
    return true;  // also after the last one: whoever waited for it may send the next in this frame
}

void Web::Open(const std::string& address) {
    if (!address.starts_with("https://") && !address.starts_with("http://"))
        return Log::Error("This is no web page: " + address);
    Log::Info("Opened " + address);
    if (!App::isDriven && SDL_OpenURL(address.c_str()) != 0)
        Log::Error(std::string("There is no browser: ") + SDL_GetError());
}

}
