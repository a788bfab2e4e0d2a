#include <gtest/gtest.h>
#include <unistd.h>
#include "engine/device/Files.h"
#include "engine/device/Window.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/assets/AtlassBuilder.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/SimpleFileInterface.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"
#include "game/serialization/graph/SpriteProvider.h"

/// 40 × 20 pixels, each with its own colour. The left ones are transparent.
static Asset* LoadSheet(const std::string& name) {
    if (name != "PicturesSheet") return nullptr;
    Bytes pixels;
    for (int y = 0; y < 20; ++y)
        for (int x = 0; x < 40; ++x)
            for (int channel : {6 * x, 12 * y, 0, x < 14 ? 0 : 255}) pixels.push_back(static_cast<std::byte>(channel));
    return Texture::Create(name, 40, 20, PixelFormat::Bytes, false, pixels);
}
static Asset* LoadCut(const std::string& name) {
    if (name == "PicturesWide")
        return Sprite::Create(Texture::Create("PicturesWide", 600, 100, PixelFormat::Bytes, false, {}),
                              {0, 0, 600, 100}, {}, 50);
    if (name != "PicturesCut") return nullptr;
    Sprite* sprite = Sprite::Create(Assets::Load<Texture>("PicturesSheet"), {10, 5, 8, 4}, {4, 1}, 50);
    sprite->border = {1, 2, 3, 4};
    return sprite;
}
static const bool hasSheets =
    Assets::AddLoader(TypeOf<Texture>(), LoadSheet) && Assets::AddLoader(TypeOf<Sprite>(), LoadCut);

TEST(Pictures, TravelToAGameWithoutThem) {
    std::string root = testing::TempDir() + "Pictures" + std::to_string(getpid());
    Files::CreateFolder(root);
    Files::UseRoot(root, "game");
    AppFileInterface::SetFileInterface(std::make_shared<SimpleFileInterface>(root));
    Window::Open(200, 100, true);
    SharingSerializationHelper tools;
    tools.InitializeSerializer();
    RuntimeAssetDatabase castle(root + "/data", root + "/lock"), village(root + "/data", root + "/lock");

    auto write = [&](RuntimeAssetDatabase& assets, SceneObject& object) {
        MemoryStream stream;
        SerializerOutput output(64, &stream);
        SceneObject* roots[] = {&object};
        tools.SerializationTree().WriteObjects(assets, output, roots);
        output.Flush();
        return stream.bytes;
    };
    auto& container = static_cast<ResourcesContainer&>(Assets::Create(TypeOf<ResourcesContainer>()));
    container.Entries = {{"Texture", "PicturesSheet", 5, true},
                         {"Sprite", "PicturesCut", 6},
                         {"Texture", "PicturesWide", 7, true},
                         {"Sprite", "PicturesWide", 8}};
    ASSERT_TRUE(castle.TryLockDatabaseFile());
    castle.LoadChanges();
    castle.LoadContainerDatas(container);
    SceneObject& hat = SceneObject::Create("Hat");
    SpriteRenderer& shown = hat.Add<SpriteRenderer>();
    shown.sprite = Assets::Load<Sprite>("PicturesCut");
    shown.sharedMaterial = Material::Create("Particles/~Additive-Multiply");
    shown.sharedMaterial->SetColor(Material::Property("_TintColor"), {0.5f, 1, 2, 1});
    shown.sharedMaterial->SetFloat(Material::Property("_Cutoff"), 0.25f);
    shown.sharedMaterial->keywords = {{"GLOW", true}, {"DARK", false}};
    SceneObject::Create("Banner", &hat).Add<SpriteRenderer>().sprite = Assets::Load<Sprite>("PicturesWide");
    Bytes saved = write(castle, hat);
    castle.UnlockDatabaseFile();

    ASSERT_TRUE(village.TryLockDatabaseFile());
    village.LoadChanges();
    AtlassBuilder builder(64, 64);
    for (auto* atlass : {static_cast<AtlassBuilder*>(nullptr), &builder}) {
        SpriteProvider::AtlassBuilder = atlass;
        MemoryStream stream(saved);
        SerializerInput input(64, &stream);
        SceneObject* read = tools.DeserializationTree().LoadObjects(village, input, nullptr).at(0);
        SpriteProvider::AtlassBuilder = nullptr;
        const SpriteRenderer& renderer = *read->Get<SpriteRenderer>();
        Ref<Sprite> sprite = renderer.sprite;
        ASSERT_TRUE(sprite);
        EXPECT_EQ(sprite->name, "PicturesCut");
        EXPECT_EQ(sprite->rectangle.Size(), Vec2(8, 4));
        EXPECT_EQ(sprite->pivot, Vec2(4, 1));
        EXPECT_EQ(sprite->border, (Vec4{1, 2, 3, 4}));
        EXPECT_EQ(sprite->texture->name, atlass ? "RuntimeGeneratedAtlass" : "PicturesSheet");
        EXPECT_EQ(sprite->opaqueParts, [] {
            PictureParts right;
            right.fill(0xff00);
            return right;
        }());
        EXPECT_EQ(renderer.sharedMaterial->Shader(), "Particles/~Additive-Multiply");
        EXPECT_EQ(renderer.sharedMaterial->Tint(), Color(0.5f, 1, 2, 1));
        EXPECT_EQ(renderer.sharedMaterial->GetFloat(Material::Property("_Cutoff")), 0.25f);
        EXPECT_TRUE(renderer.sharedMaterial->keywords.at(0).enabled);
        Ref<Sprite> banner = read->Place().Children().at(0)->Owner().Get<SpriteRenderer>()->sprite;
        ASSERT_TRUE(banner);
        EXPECT_EQ(banner->texture->name, "PicturesWide");  // too big for a common page
        EXPECT_EQ(banner->rectangle, (Rect{0, 0, 600, 100}));
        EXPECT_EQ(banner->opaqueParts, PictureParts{});
        EXPECT_EQ(write(village, *read), saved);  // as before it was packed
        if (atlass) {
            atlass->Complete();
            EXPECT_FALSE(sprite->texture->IsReadable());
        }
        DestroyNow(sprite);  // or the next load would find it
        DestroyNow(read);
    }
    SpriteProvider::ClearCache();
    village.UnlockDatabaseFile();
    DestroyNow(&hat);
    AppFileInterface::SetFileInterface(nullptr);
    Files::DeleteFolder(root);
}
