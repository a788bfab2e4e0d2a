#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Assets.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class Material : public Stage {
protected:
    const int color = engine::Material::Property("_Color"), texture = engine::Material::Property("_MainTex"),
              tint = engine::Material::Property("_TintColor");
};

TEST_F(Material, KnowsTheValuesOfItsShader) {
    EXPECT_EQ(engine::Material::Create("Sprites/Unknown"), nullptr);
    EXPECT_EQ((std::array{color, texture, tint}), (std::array{1, 2, 3})) << "these numbers are in players' saves";
    auto* plain = engine::Material::Create("Sprites/Default");
    EXPECT_TRUE(plain->Has(color) && plain->Has(texture));
    EXPECT_FALSE(plain->Has(tint) || plain->Has(0));
    plain->SetColor(color, {2, -1, 0.5f, 3});
    EXPECT_EQ(plain->GetColor(color), Color(2, -1, 0.5f, 3));
}

TEST_F(Material, AnOwnCopyLeavesTheNeighboursAlone) {
    auto* shared = engine::Material::Create("Sprites/Default");
    shared->SetColor(color, {0.5f, 1, 1, 1});
    auto &left = Put({1, 1, 1, 1}, {-2, 0}), &right = Put({1, 1, 1, 1}, {2, 0});
    left.sharedMaterial = right.sharedMaterial = shared;
    left.OwnMaterial().SetColor(color, {0, 0, 1, 1});
    EXPECT_EQ(&left.OwnMaterial(), left.sharedMaterial.Get());
    ExpectNear(See({-2, 0}), {0, 0, 1, 1});
    ExpectNear(See({2, 0}), {0.5f, 1, 1, 1});
    DestroyNow(shared);
    ExpectNear(See({2, 0}), {1, 1, 1, 1});  // none draws plainly
    DestroyNow(right.sprite->texture);
    ExpectNear(See({2, 0}), {0, 0, 0, 1});  // nothing to show
}

TEST_F(Material, MeshesShowItsPictureWhicheverWayTheyTurn) {
    auto& renderer = SceneObject::Create("Mesh").Add<MeshRenderer>();
    Ref<Mesh> mesh = &static_cast<Mesh&>(Assets::Create(TypeOf<Mesh>()));
    mesh->points = {{0, 0, 0}, {4, 0, 0}, {0, 4, 0}, {4, 4, 0}};
    mesh->triangles = {0, 1, 2, 1, 2, 3, 3, 9, 1};  // one turned over, one damaged
    renderer.mesh = mesh;
    renderer.sharedMaterial = engine::Material::Create("Sprites/Default");
    renderer.sharedMaterial->SetTexture(texture, {Texture::Create({1, 0.5f, 0, 1})});
    renderer.sharedMaterial->SetColor(color, {0.5f, 1, 1, 1});
    ExpectNear(See({0.5f, 0.5f}), {0.5f, 0.5f, 0, 1});
    ExpectNear(See({3.5f, 3.5f}), {0.5f, 0.5f, 0, 1});
}

}
