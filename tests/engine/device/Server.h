#pragma once
#include <netinet/in.h>
#include <poll.h>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

namespace engine::tests {

/// Answers one request after the other with a fixed text, and keeps what it was asked. A second request on the same
/// connection is refused by a reset, as a busy server may do at any time.
class Server {
public:
    explicit Server(std::vector<std::string> answers) : answers(std::move(answers)) {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        bind(listening, reinterpret_cast<sockaddr*>(&address), size);
        listen(listening, 8);
        getsockname(listening, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        thread = std::thread([this] {
            for (const std::string& answer : this->answers) Serve(answer);
        });
    }
    ~Server() {
        shutdown(listening, SHUT_RDWR);  // it no longer waits for requests that a failed test has not sent
        thread.join();
        close(listening);
    }

    std::string url;
    std::vector<std::string> requests;

private:
    void Serve(const std::string& answer) {
        int caller = accept(listening, nullptr, nullptr);
        std::string request;
        char buffer[4096];
        for (size_t expected = std::string::npos; request.size() < expected;) {
            ssize_t count = read(caller, buffer, sizeof buffer);
            if (count <= 0) break;
            request.append(buffer, static_cast<size_t>(count));
            size_t body = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
            if (body != request.npos)
                expected = body + 4 + (length < body ? std::stoul(request.substr(length + 16)) : 0);
        }
        requests.push_back(request);
        (void)!write(caller, answer.data(), answer.size());
        pollfd next{.fd = caller, .events = POLLIN};
        poll(&next, 1, 50);
        close(caller);  // a reset, if there is something left to read
    }

    std::vector<std::string> answers;
    int listening = socket(AF_INET, SOCK_STREAM, 0);
    std::thread thread;
};

}
