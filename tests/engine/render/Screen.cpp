#include <SDL.h>
#include "engine/core/math/Color32.h"
#include "engine/render/Material.h"
#include "engine/render/Painter.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class Screen : public Stage {
protected:
    /// Whether this step draws the picture anew.
    static bool Draws() {
        int before = engine::Screen::LastStats().pictures;
        Phases::Draw(true);
        return engine::Screen::LastStats().pictures > before;
    }
};

TEST_F(Screen, DrawsAgainOnlyWhatLooksDifferent) {
    RenderTarget* page = RenderTarget::Create(4, 4);
    SpriteRenderer &seen = Put({1, 0, 0, 1}, {0, 0}), &far = Put({1, 0, 0, 1}, {30, 0}),
                   &clear = Put({1, 0, 0, 1}, {4, 0}), &painted = Put({1, 0, 0, 1}, {-4, 0});
    clear.color.a = 0;
    painted.sprite->texture = page;
    EXPECT_TRUE(Draws());
    EXPECT_FALSE(Draws());

    far.Place().SetPosition({31, 0, 0});
    clear.Place().SetPosition({5, 0, 0});
    EXPECT_FALSE(Draws()) << "nobody sees these move";

    seen.Place().SetPosition({0.1f, 0, 0});
    EXPECT_TRUE(Draws());
    Color32 blue{0, 0, 255, 255};
    seen.sprite->texture->SetPixels(1, 1, PixelFormat::Bytes, false, {(std::byte*)&blue, (std::byte*)(&blue + 1)});
    ExpectNear(See({0, 0}), {0, 0, 1, 1});
    Painter(*page, {0, 0, 1, 1}).Clear({0, 1, 0, 1});
    ExpectNear(See({-4, 0}), {0, 1, 0, 1});
    EXPECT_FALSE(Draws());
}

TEST_F(Screen, DrawsAgainIntoATargetThatWasEmptied) {
    Put({1, 0, 0, 1}, {0, 0}, {20, 10});
    RenderTarget* page = RenderTarget::Create(4, 4);
    SceneObject::Create("Second").Add<Camera>().SetTarget(page);
    Phases::Draw(true);
    page->Resize(8, 8);
    page->Resize(4, 4);
    Phases::Draw(true);
    EXPECT_EQ(std::unique_ptr<Texture>(page->Read())->PixelAt(1, 1).r, 1);
}

TEST_F(Screen, AWindowThatWasCoveredGetsItsPictureBack) {
    Phases::Draw(true);
    EXPECT_TRUE(engine::Screen::IsShown());
    SDL_Event uncovered{};
    uncovered.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_EXPOSED};
    SDL_PushEvent(&uncovered);
    Window::TakeEvents(false);
    EXPECT_FALSE(engine::Screen::IsShown());
    EXPECT_FALSE(Draws());
    EXPECT_TRUE(engine::Screen::IsShown());
}

TEST_F(Screen, CountsWhatItDraws) {
    Put({1, 0, 0, 1}, {0, 0}, {20, 5});
    Put({1, 0, 0, 1}, {10, 0}, {4, 10}).Place().SetAngles({0, 0, 180});  // half of it is out of sight
    Phases::Draw(true);
    EXPECT_NEAR(engine::Screen::LastStats().screens, 0.5f + 0.1f, 1e-4f);
    EXPECT_EQ(engine::Screen::LastStats().drawCalls, 2);
}

}
