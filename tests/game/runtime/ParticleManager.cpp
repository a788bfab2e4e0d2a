#include <gtest/gtest.h>
#include "engine/render/Material.h"
#include "engine/render/ParticleRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/order/SortingLayers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/runtime/light/ZDParticleManager.h"

TEST(ParticleManager, LendsEverySecondSystemUntilItComesBack) {
    SceneObject& root = SceneObject::Create("Effects");
    root.SetActive(false);
    auto& manager = root.Add<ZDParticleManager>();
    for (int i = 0; i < 4; ++i) {
        SceneObject& object = SceneObject::Create("Effect", &root);
        manager.particles.push_back(&object.Add<ParticleSystem>());
        object.Add<ParticleRenderer>();
    }
    root.SetActive(true);
    auto& systems = manager.particles;
    for (auto& system : systems) EXPECT_TRUE(system->IsPaused());

    Material* material = Material::Create("Sprites/Default");
    Ref<ParticleSystem> first = manager.GetFreeParticle(material, 7);
    ASSERT_EQ(first, systems[0]);
    EXPECT_TRUE(first->IsPlaying());
    auto renderer = first->Owner().Get<ParticleRenderer>();
    EXPECT_EQ(renderer->sharedMaterial.Get(), material);
    EXPECT_EQ(renderer->sortingOrder, 7);
    EXPECT_EQ(renderer->sortingLayer, SortingLayers::Number("S_INTERACTIVE"));
    EXPECT_EQ(manager.GetFreeParticleIndex(material), 2);
    EXPECT_FALSE(manager.GetFreeParticle(material, 7));

    first->Emit(5);
    manager.ResetParticle(-1);
    manager.ResetParticle(4);
    manager.ResetParticle(first);
    EXPECT_TRUE(first->Particles().empty());
    EXPECT_EQ(first->Place().WorldPosition(), Vec3(-20, -20, 0));
    EXPECT_EQ(manager.GetFreeParticleIndex(material), 0);
    DestroyNow(&root);
}
