#include "engine/scene/AssetMemory.h"
#include <unistd.h>
#include "engine/device/Files.h"
#include "engine/render/files/PictureFile.h"
#include "engine/render/files/Png.h"
#include "engine/scene/Assets.h"
#include "engine/scene/tasks/Workers.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class AssetMemory : public Stage {
protected:
    static constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1};
    static constexpr size_t PageBytes = 4;
    std::vector<std::string> own = Files::ContentFolders();
    std::string folder = testing::TempDir() + "AssetMemory" + std::to_string(getpid());

    AssetMemory() {
        Files::CreateFolder(folder + "/pictures");
        Files::UseContentFolders({folder});
    }
    ~AssetMemory() override {
        Files::UseContentFolders(own);
        Files::DeleteFolder(folder);
    }

    /// An object that shows a page of one pixel from the content.
    engine::SpriteRenderer& PutPage(const std::string& name, const Color& color, Vec3 place) {
        auto& renderer = Put(color, place);
        Files::Replace(folder + "/pictures/" + name + ".png", Png::Write(*renderer.sprite->texture));
        renderer.sprite->texture = Assets::Load<Texture>(name);
        return renderer;
    }

    static size_t Held(const engine::SpriteRenderer& renderer) { return renderer.sprite->texture->BytesHeld(); }

    static void Tidy() {
        engine::AssetMemory::UnloadUnused();
        engine::AssetMemory::TidyIfAsked();
        Workers::Finish();
    }
};

TEST_F(AssetMemory, PagesFollowTheFocusAndComeBackWhenNeeded) {
    auto &here = PutPage("here", Red, {0, 0}), &next = PutPage("next", Green, {50, 0}),
         &menu = PutPage("menu", Green, {5, 0});
    ExpectNear(See({0, 0}), Red);
    EXPECT_EQ(Held(here), PageBytes) << "only the graphics device holds it";
    EXPECT_EQ(Held(next), 0u);

    here.Owner().Place().SetPosition({-50, 0});
    menu.Owner().SetActive(false);
    engine::AssetMemory::Focus({&next.Owner()}, {&here.Owner()});
    Tidy();
    EXPECT_EQ(Held(here), PageBytes) << "just seen";
    Tidy();
    EXPECT_EQ(Held(here), 0u);
    EXPECT_EQ(Held(menu), PageBytes);

    const int late = PictureFile::TakenLate();
    next.Owner().Place().SetPosition({0, 0});
    ExpectNear(See({0, 0}), Green);
    EXPECT_EQ(PictureFile::TakenLate(), late);
    here.Owner().Place().SetPosition({5, 0});
    ExpectNear(See({5, 0}), Red);
    EXPECT_EQ(PictureFile::TakenLate(), late + 1);
}

TEST_F(AssetMemory, PixelsOfPagesCanBeReadOnePageAtATime) {
    auto &drawn = PutPage("drawn", Red, {0, 0}), &unseen = PutPage("unseen", Green, {50, 0});
    See({0, 0});
    ExpectNear(drawn.sprite->texture->PixelAt(0, 0), Red);
    ExpectNear(unseen.sprite->texture->PixelAt(0, 0), Green);
    EXPECT_EQ(Held(drawn), PageBytes);
    ExpectNear(drawn.sprite->texture->PixelAt(0, 0), Red);
    EXPECT_EQ(Held(unseen), 0u);
}

TEST_F(AssetMemory, DroppedPixelsAreGivenBack) {
    auto& made = Put(Red, {0, 0});
    made.sprite->texture->DropPixels();
    Tidy();
    Tidy();
    EXPECT_EQ(Held(made), PageBytes);
    ExpectNear(See({0, 0}), Red);
}

TEST_F(AssetMemory, WhatWasMadeAtRunTimeGoesWhenItsTimeHasComeAndNothingShowsIt) {
    auto& shown = Put(Red, {0, 0});
    const Ref<Sprite> unused = Block(Red, {1, 1}), heldByCode = Block(Red, {1, 1}), survivor = shown.sprite;
    engine::AssetMemory::DestroyWhenUnused(*unused);
    engine::AssetMemory::DestroyWithScene(*heldByCode);
    engine::AssetMemory::DestroyWithScene(*survivor);
    const Ref<Texture> itsPage = heldByCode->texture;
    engine::AssetMemory::DestroyWhenUnused(*itsPage);
    Tidy();
    EXPECT_FALSE(unused);
    EXPECT_TRUE(heldByCode && itsPage);

    engine::AssetMemory::SceneReplaced();
    const Ref<Sprite> ofNewScene = Block(Red, {1, 1});
    engine::AssetMemory::DestroyWithScene(*ofNewScene);
    Tidy();
    EXPECT_FALSE(heldByCode || itsPage);
    EXPECT_TRUE(survivor && ofNewScene);
}

}
