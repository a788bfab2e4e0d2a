#include "engine/device/Web.h"
#include <gtest/gtest.h>
#include "engine/core/Log.h"
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/tasks/CancelSource.h"
#include "tests/engine/device/Server.h"

namespace engine::tests {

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

TEST_F(Web, AnAnswerCostsNoMoreThanItsLimits) {
    const std::string much(3000, 'x'), again = "HTTP/1.1 302 Found\r\nContent-Length: 0\r\nLocation: /\r\n\r\n";
    const std::pair<std::vector<std::string>, const char*> cases[] = {
        {{"HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\n" + much.substr(0, 10)}, nullptr},
        {{"HTTP/1.1 200 OK\r\n\r\n" + much}, "larger than 1000"},
        {{"HTTP/1.1 200 OK\r\nX-Much: " + much + "\r\n\r\n"}, "larger than 1000"},
        {{again, again, again, again, again, again}, "redirects"},
        {{}, "Timeout"}};  // silence
    for (auto& [answers, trouble] : cases) {
        Server server(answers);
        WebRequest request(server.url);
        request.largestAnswer = 1000;
        request.seconds = 0.5f;
        Task<WebAnswer> task = engine::Web::Get(request);
        FrameLoop::Settle(600);
        try {
            task.Result();
            EXPECT_FALSE(trouble);
        } catch (const WebError& error) {
            ASSERT_TRUE(trouble) << error.what();
            EXPECT_NE(std::string(error.what()).find(trouble), std::string::npos) << error.what();
            EXPECT_TRUE(error.isOverLimit);
        }
    }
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
    engine::Web::OpenOwnPage("lost.html");
    Log::OnLine.RemoveAllListeners();
    EXPECT_EQ(lines, (std::vector<std::string>{"Opened https://a/?x=$(id);b", "This is no web page: file:///etc/passwd",
                                               "There is no page lost.html"}));
}

}
