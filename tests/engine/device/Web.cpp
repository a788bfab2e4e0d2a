#include "engine/device/Web.h"
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include "engine/core/Log.h"
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/scene/CancelSource.h"
#include "engine/scene/FrameLoop.h"

namespace engine::tests {

/// Answers one request after the other with a fixed text, and keeps what it was asked.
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
    ~Server() { thread.join(), close(listening); }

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
        close(caller);
    }

    std::vector<std::string> answers;
    int listening = socket(AF_INET, SOCK_STREAM, 0);
    std::thread thread;
};

class Web : public testing::Test {
protected:
    void SetUp() override { App::isDriven = true; }
    void TearDown() override { App::isDriven = false, Device::Current().network = "local"; }
    static std::string Text(const WebAnswer& answer) {
        return {reinterpret_cast<const char*>(answer.body.data()), answer.body.size()};
    }
    static Bytes BytesOf(std::string_view text) {
        return {reinterpret_cast<const std::byte*>(text.begin()), reinterpret_cast<const std::byte*>(text.end())};
    }
};

TEST_F(Web, PostsFormsAndPartsAndTakesEveryStatus) {
    Server server({"HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\napple",
                   "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone"});
    WebRequest form(server.url + "/api");
    form.headers = {{"Authorization", "Basic eDp5"}};
    form.form = {{"slot", "a b&c"}, {"key", "ü"}};
    Task<WebAnswer> first = engine::Web::Send(form);
    FrameLoop::Settle(600);
    EXPECT_EQ(Text(first.Result()), "apple");
    EXPECT_NE(server.requests[0].find("POST /api HTTP/1.1"), std::string::npos);
    EXPECT_NE(server.requests[0].find("Authorization: Basic eDp5\r\n"), std::string::npos);
    EXPECT_TRUE(server.requests[0].ends_with("\r\n\r\nslot=a%20b%26c&key=%C3%BC"));

    WebRequest parts(server.url);
    parts.parts = {{"datas", "Room", "application/octet-stream", BytesOf(std::string_view("\0\1x", 3))},
                   {"slot", "", "", BytesOf("mine")}};
    Task<WebAnswer> second = engine::Web::Send(parts);
    FrameLoop::Settle(600);
    EXPECT_EQ(second.Result().status, 404);
    EXPECT_EQ(Text(second.Result()), "gone");
    const std::string& sent = server.requests[1];
    EXPECT_NE(sent.find("name=\"datas\"; filename=\"Room\"\r\nContent-Type: application/octet-stream\r\n\r\n" +
                        std::string("\0\1x", 3) + "\r\n"),
              std::string::npos);
    EXPECT_NE(sent.find("name=\"slot\"\r\n\r\nmine\r\n"), std::string::npos);
}

TEST_F(Web, ThrowsWhenThereIsNoAnswerOrHalfOfOne) {
    Server server({"HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\n" + std::string(500, 'x')});
    Task<WebAnswer> half = engine::Web::Send(server.url), nobody = engine::Web::Send(std::string("http://127.0.0.1:1")),
                    file = engine::Web::Send(std::string("file:///etc/passwd"));
    FrameLoop::Settle(600);
    for (auto& task : {half, nobody, file}) EXPECT_THROW(task.Result(), WebError);
    Device::Current().network = "none";
    EXPECT_TRUE(engine::Web::Send(server.url).IsFaulted());
}

TEST_F(Web, CancellingEndsTheRequest) {
    Server silent({});
    CancelSource cancel;
    Task<WebAnswer> task = engine::Web::Send(silent.url, cancel.Token());
    FrameLoop::Step(2);
    EXPECT_FALSE(task.IsDone());
    cancel.Cancel();
    FrameLoop::Step(1);
    EXPECT_TRUE(task.IsCancelled());
}

TEST_F(Web, OpensOnlyWebPages) {
    static std::vector<std::string> lines;
    Log::OnLine.Add(+[](const LogLine& line) { lines.push_back(line.text); });
    engine::Web::Open("https://a/?x=$(id);b");
    engine::Web::Open("file:///etc/passwd");
    Log::OnLine.RemoveAllListeners();
    EXPECT_EQ(lines,
              (std::vector<std::string>{"Opened https://a/?x=$(id);b", "This is no web page: file:///etc/passwd"}));
}

}
