#pragma once
#include <algorithm>
#include <condition_variable>
#include <map>
#include <mutex>
#include <netinet/in.h>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

/// A web server on loopback, with an index of its files at "/index.json". It can fail, stall and cut a body.
class ContentServer {
public:
    struct File {
        std::string body, version = "1";
        int status = 200;
        bool isCut = false;   // ends after half of the body
        bool stalls = false;  // waits there until `GoOn`
    };

    std::string url;

    ContentServer() {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        bind(listening, reinterpret_cast<sockaddr*>(&address), size);
        listen(listening, 16);
        getsockname(listening, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        acceptor = std::thread([this] {
            std::vector<std::jthread> callers;
            for (int caller; (caller = accept(listening, nullptr, nullptr)) >= 0;)
                callers.emplace_back([this, caller] { Serve(caller); });
        });
    }
    ~ContentServer() {
        GoOn();
        shutdown(listening, SHUT_RDWR);
        acceptor.join();
        close(listening);
    }

    void Put(const std::string& key, File file) {
        std::lock_guard guard(lock);
        files[key] = std::move(file);
    }
    void GoOn() {
        std::lock_guard guard(lock);
        goesOn = true;
        released.notify_all();
    }
    /// Like "200 index.json", in the order of their arrival.
    std::vector<std::string> Requests() {
        std::lock_guard guard(lock);
        return requests;
    }

private:
    int listening = socket(AF_INET, SOCK_STREAM, 0);
    std::thread acceptor;
    std::mutex lock;
    std::condition_variable released;
    bool goesOn = false;
    std::map<std::string, File> files;
    std::vector<std::string> requests;

    File Index() const {
        std::string list;
        for (auto& [key, file] : files)
            list += (list.empty() ? "" : ",") + (R"({"Key":")" + key + R"(","Hash":")" + file.version + "\"}");
        return {R"({"BaseUrl":")" + url + R"(/files","FileInfos":[)" + list + "]}"};
    }

    void Serve(int caller) {
        std::string request;
        char buffer[2048];
        for (ssize_t count; !request.ends_with("\r\n\r\n") && (count = read(caller, buffer, sizeof buffer)) > 0;)
            request.append(buffer, static_cast<size_t>(count));
        std::unique_lock guard(lock);
        if (request.starts_with("GET /")) {
            std::string key = request.substr(5, request.find(' ', 5) - 5);
            if (key.starts_with("files/")) key.erase(0, 6);
            File file = files.contains(key) ? files[key] : key == "index.json" ? Index() : File{"not here", "", 404};
            if (key == "index.json" && file.stalls) file.body = Index().body;
            const std::string etag = std::to_string(std::hash<std::string>()(file.body));
            if (request.find("If-None-Match: " + etag) != request.npos) file = {"", "", 304};
            requests.push_back(std::to_string(file.status) + " " + key);
            auto say = [&](const std::string& text) { send(caller, text.data(), text.size(), MSG_NOSIGNAL); };
            say("HTTP/1.1 " + std::to_string(file.status) + " X\r\nConnection: close\r\nETag: " + etag +
                "\r\nContent-Length: " + std::to_string(file.body.size()) + "\r\n\r\n" +
                file.body.substr(0, file.body.size() / 2));
            if (file.stalls) released.wait(guard, [this] { return goesOn; });
            if (!file.isCut) say(file.body.substr(file.body.size() / 2));
        }
        close(caller);
    }
};
