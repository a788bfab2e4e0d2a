#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/film/VideoPlayer.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/Canvas.h"
#include "game/core/visibility/ZDUserInterface.h"
#include "game/toys/media/ZDEVideoPlayer.h"
#include "tests/engine/device/Server.h"
#include "tests/game/Heard.h"
#include "tests/game/Playroom.h"

class Television : public Playroom {
protected:
    static constexpr const char* Film = "tests/engine/film/videos/red-then-blue.ogv";  // one second long
    const std::string film = Files::ReadText(Film), onDisk = std::string("file://") + Film;
    Complaints complaints;
    ZDEVideoPlayer* set = nullptr;
    MeshRenderer* screen = nullptr;

    void SetUp() override {
        Playroom::SetUp();
        App::isDriven = true;
        SceneObject& object = Asleep("Television");
        object.Add<VideoPlayer>();
        screen = &SceneObject::Create("Screen", &object).Add<MeshRenderer>();
        set = &object.Add<ZDEVideoPlayer>();
        set->defaultTexture = Texture::Create(Color{0, 1, 0, 1});
        object.SetActive(true);
        Step();
    }
    void TearDown() override {
        Playroom::TearDown();
        App::isDriven = false;
        Device::Current().network = "local";
    }

    static std::string Answer(const std::string& body, size_t promised) {
        return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(promised) + "\r\n\r\n" + body;
    }
    void Tap() { set->Clickable_OnPointerDown(nullptr, {}); }
    void WaitForAnswer() {
        for (int i = 0; i < 600 && set->VideoPlayer()->IsBusy() && !set->VideoPlayer()->IsPlaying(); ++i) Step();
    }
    bool ShowsStill() { return screen->OwnMaterial().Picture().texture == set->defaultTexture; }
};

TEST_F(Television, PlaysFilesAndWebAddressesToTheirEnd) {
    engine::tests::Server server({Answer(film, film.size())});
    for (const std::string& url : {onDisk, server.url + "/film.ogv"}) {
        set->TryToPlay({url});
        WaitForAnswer();
        EXPECT_EQ(screen->OwnMaterial().Picture().texture, set->VideoPlayer()->Texture()) << url;
        Step(65);
        EXPECT_TRUE(ShowsStill()) << url;
    }
    EXPECT_TRUE(server.requests.at(0).starts_with("GET /film.ogv "));
    EXPECT_EQ(complaints.text, "");
}

TEST_F(Television, ADeadOrCutOffAddressShowsTheStillPictureAndOneLine) {
    const std::string most = film.substr(0, film.size() - 40), cutFile = testing::TempDir() + "cut-off.ogv";
    Files::Replace(cutFile, most);
    engine::tests::Server server({"HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n", Answer(most, film.size()),
                                  Answer(most, most.size()), Answer("<html>", 6)});
    const std::string urls[] = {server.url + "/gone", server.url + "/hangs-up", server.url + "/short",
                                server.url + "/page", "http://127.0.0.1:1/",    "videos/missing.ogv",
                                "file://" + cutFile};
    for (const std::string& url : urls) {
        set->TryToPlay({url});
        if (set->VideoPlayer()->IsBusy()) set->FullScreen();  // an impatient second tap
        WaitForAnswer();
        Step(2);
        EXPECT_TRUE(ShowsStill() && !set->IsFullScreen() && !set->VideoPlayer()->IsBusy()) << url;
        const std::string lines = complaints.Take();
        EXPECT_EQ(std::ranges::count(lines, '\n'), 1) << lines;
        EXPECT_NE(lines.find(url), std::string::npos) << lines;
    }
    Files::DeleteFile(cutFile);
}

TEST_F(Television, AsksNoServerOverTheCarriersNetwork) {
    set->videoList = {{"http://127.0.0.1:1/"}};
    EXPECT_FALSE(set->PlayRandom());  // that only begins the loading
    Step(2);
    ASSERT_TRUE(set->PlayRandom());
    set->VideoPlayer()->Stop();

    Device::Current().network = "carrier";
    Tap(), Tap();
    EXPECT_FALSE(set->VideoPlayer()->IsBusy() || set->IsFullScreen());
    EXPECT_TRUE(ShowsStill());
    set->videoList.push_back({onDisk});
    Step(65);
    Tap();
    EXPECT_EQ(set->VideoPlayer()->url, onDisk);
    EXPECT_EQ(complaints.text, "");
}

TEST_F(Television, FullScreenGivesBackOnlyWhatItTook) {
    auto element = [&] { return &SceneObject::Create("Interface", root).Add<ZDUserInterface>().Owner(); };
    Canvas &shown = element()->Add<Canvas>(), &hidden = element()->Add<Canvas>();
    hidden.SetEnabled(false);
    Transform& plain = element()->Place();
    set->videoList = {{onDisk}};
    Tap();
    Step(30);
    Tap();
    EXPECT_FALSE(shown.IsEnabled());
    EXPECT_EQ(plain.Scale().x, 0);
    Step(35);
    EXPECT_TRUE(shown.IsEnabled());
    EXPECT_FALSE(hidden.IsEnabled());
    EXPECT_EQ(plain.Scale().x, 1);
    EXPECT_FALSE(ZDEVideoPlayer::FullScreenQuad().IsActive());
}
