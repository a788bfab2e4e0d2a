#include <SDL.h>
#include <cstdio>
#include <cstdlib>
#include <vector>
#include "engine/device/Device.h"
#include "tests/engine/render/Stage.h"

#include <SDL_syswm.h>  // defines common words, so it comes last

namespace engine::tests {

/// A real window, on a display that nobody sees. It gets only what has changed, and looks as if it got everything.
class ShownParts : public Stage {
protected:
    static void SetUpTestSuite() {
        // It ends with this process, however that ends.
        std::FILE* display =
            popen("exec setpriv --pdeathsig KILL Xvfb -displayfd 1 -screen 0 800x600x24 2>/dev/null", "r");
        char number[16] = ":";
        ASSERT_TRUE(display && std::fgets(number + 1, sizeof number - 1, display)) << "there is no Xvfb";
        setenv("DISPLAY", std::string(number, std::string_view(number).find('\n')).c_str(), 1);
        setenv("SDL_VIDEODRIVER", "x11", 1);
        setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1);  // else a bus of messages is launched, which leaks
        Window::Open(200, 100, false);
    }

    /// What the display shows there.
    static std::vector<char> Look() {
        SDL_SysWMinfo system;
        SDL_VERSION(&system.version);
        EXPECT_TRUE(SDL_GetWindowWMInfo(SDL_GetWindowFromID(1), &system));
        int width = 0, height = 0;
        SDL_GetWindowSize(SDL_GetWindowFromID(1), &width, &height);
        static void* library = SDL_LoadObject("libX11.so.6");
        static auto* take = reinterpret_cast<decltype(&XGetImage)>(SDL_LoadFunction(library, "XGetImage"));
        XImage* image = take(system.info.x11.display, system.info.x11.window, 0, 0, width, height, ~0UL, ZPixmap);
        std::vector<char> pixels(image->data, image->data + static_cast<ptrdiff_t>(image->bytes_per_line) * height);
        image->f.destroy_image(image);
        return pixels;
    }

    /// As after it was covered.
    static void ShowWhole() {
        SDL_Event uncovered{};
        uncovered.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_EXPOSED};
        SDL_PushEvent(&uncovered);
        for (int tries = 0; tries == 0 || (tries < 100 && !Window::ShowsParts()); ++tries) {
            Window::TakeEvents(false);
            Phases::Draw(true);
        }
        ASSERT_TRUE(Window::ShowsParts());
    }
};

TEST_F(ShownParts, OutliveFullScreen) {
    SpriteRenderer& block = Put({1, 0, 0, 1}, {0, 0});
    SDL_Event key{};
    key.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_F11}};
    for (int i = 0; i < 10; ++i) {
        SDL_PushEvent(&key);
        for (int frame = 0; frame < 5; ++frame) {
            Window::TakeEvents(false);
            block.Place().SetPosition({static_cast<float>(frame), 0, 0});
            Phases::Draw(true);
        }
    }
}

TEST_F(ShownParts, BelongToAPictureInTheShapeOfTheWindow) {
    struct {
        int width, height;
        Vec2 picture;
    } cases[] = {
        {300, 150, {200, 100}},                       // no more pixels than it was opened with
        {90, 77, {90, 77}},     {50, 100, {50, 48}},  // no screen is that narrow,
        {400, 100, {240, 100}},                       // nor that wide
        {200, 100, {200, 100}},
    };
    for (auto& window : cases) {
        SDL_SetWindowSize(SDL_GetWindowFromID(1), window.width, window.height);
        Window::TakeEvents(false);
        EXPECT_EQ(Screen::Size(), window.picture);
        EXPECT_EQ(Device::Current().screen, window.picture);
    }
}

TEST_F(ShownParts, LookLikeAWholePicture) {
    Put({1, 1, 1, 1}, {0, 0}, {20, 10});
    Put({0, 1, 0, 1}, {8, 3}, {1.3f, 1.3f});
    SpriteRenderer& red = Put({1, 0, 0, 1}, {-5, 0});
    auto& last = SceneObject::Create("Last").Add<Camera>();  // what it draws is not for the window
    last.depth = 1;
    last.SetTarget(RenderTarget::Create(20, 20));
    for (auto [width, height] : {std::pair{200, 100}, {333, 201}, {90, 77}, {61, 30}}) {
        SDL_SetWindowSize(SDL_GetWindowFromID(1), width, height);
        ShowWhole();
        for (int i = 1; i <= 20; ++i) {
            const std::vector<char> before = Look();
            red.Place().SetPosition({-5 + 0.37f * static_cast<float>(i), 0.21f * static_cast<float>(i % 7), 0});
            Phases::Draw(true);
            const std::vector<char> inParts = Look();
            EXPECT_TRUE(inParts != before) << width << " wide, step " << i;
            ShowWhole();
            EXPECT_TRUE(inParts == Look()) << width << " wide, step " << i;
        }
    }
}

}
