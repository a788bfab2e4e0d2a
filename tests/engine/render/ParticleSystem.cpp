#include "engine/render/ParticleSystem.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/math/Box.h"
#include "engine/render/ParticleRenderer.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class ParticleSystem : public Stage {
protected:
    engine::ParticleSystem& system = SceneObject::Create("Fountain").Add<engine::ParticleSystem>();

    static void Step(float seconds) {
        for (int i = 0; i < Clock::Frames(seconds); ++i) Phases::Draw(false);
    }
    int Count() { return static_cast<int>(system.Particles().size()); }
};

TEST_F(ParticleSystem, EndsWithItsRound) {
    system.duration = 1;
    system.lifetime = 2;
    system.loop = false;
    EXPECT_TRUE(system.IsPlaying());
    Step(0.9f);
    EXPECT_TRUE(system.IsPlaying());
    EXPECT_EQ(Count(), 9);
    Step(0.1f);
    EXPECT_FALSE(system.IsPlaying());
    Step(1.8f);
    EXPECT_GT(Count(), 0);
    Step(0.2f);
    EXPECT_EQ(Count(), 0);
}

TEST_F(ParticleSystem, StopPausePlay) {
    system.lifetime = 10;
    Step(1);
    system.Stop();
    EXPECT_FALSE(system.IsPlaying());
    system.Play();
    EXPECT_EQ(Count(), 10) << "live ones stay";
    system.Pause();
    EXPECT_TRUE(system.IsPaused() && !system.IsPlaying());
    Vec3 before = system.Particles()[0].position;
    Step(0.5f);
    EXPECT_EQ(system.Particles()[0].position, before);
    system.Clear();
    EXPECT_TRUE(system.IsPaused()) << "until it plays again";
    system.Play();
    EXPECT_FALSE(system.IsPaused());

    auto& fresh = SceneObject::Create("Spare").Add<engine::ParticleSystem>();
    fresh.Pause();
    EXPECT_TRUE(fresh.IsPaused());
}

TEST_F(ParticleSystem, BelowMeansTheActiveOnes) {
    auto &child = SceneObject::Create("Child", &system.Owner()).Add<engine::ParticleSystem>(),
         &sleeper = SceneObject::Create("Sleeper", &system.Owner()).Add<engine::ParticleSystem>();
    sleeper.playOnWake = false;
    sleeper.Owner().SetActive(false);
    system.Stop();
    EXPECT_FALSE(child.IsPlaying());
    system.Play();
    EXPECT_TRUE(child.IsPlaying());
    EXPECT_FALSE(sleeper.IsPlaying());
    system.Stop(false);
    EXPECT_TRUE(child.IsPlaying());
    child.Emit(3);
    child.Owner().SetActive(false);
    EXPECT_TRUE(child.Particles().empty());
    child.Owner().SetActive(true);
    EXPECT_TRUE(child.IsPlaying()) << "as it does when it wakes";
}

TEST_F(ParticleSystem, LiveInTheWorld) {
    system.Stop();
    system.speed = 2;
    system.Emit(5);
    system.speed = 7;
    auto& particles = system.Particles();
    particles.erase(particles.begin() + 1);
    system.Owner().Place().SetPosition({5, 0, 0});
    system.Owner().Place().SetScale({3, 3, 3});
    Step(0.5f);
    ASSERT_EQ(Count(), 4);
    for (auto& particle : particles) {
        EXPECT_NEAR(particle.position.y, 1, 1e-4f);
        EXPECT_EQ(particle.position.x, 0);
    }
    EXPECT_EQ(system.speed.min, 7);
    system.Clear();
    system.gravity = 1;
    system.speed = 0;
    system.Emit(1);
    Step(1);
    EXPECT_TRUE(particles.empty());
}

TEST_F(ParticleSystem, NeverTouchesTheSharedChance) {
    SeedChance(5);
    float expected = Chance().Value();
    SeedChance(5);
    system.spread = 180;
    system.Emit(100);
    Step(0.5f);
    EXPECT_EQ(Chance().Value(), expected);
}

TEST_F(ParticleSystem, AreDrawnAtTheirRendererPlace) {
    system.playOnWake = false;
    system.Stop();
    system.Clear();
    auto& renderer = system.Owner().Add<ParticleRenderer>();
    renderer.sortingOrder = 1;
    Put({1, 0, 0, 1}, {0, 0});
    Put({0, 0, 1, 1}, {1, 0}, {1, 1}).sortingOrder = 2;
    system.color = Color(0, 1, 0, 1);
    system.size = 4;
    system.speed = 0;
    system.lifetime = 100;
    system.Owner().Place().SetPosition({0.5f, 0, 0});
    system.Emit(1);
    ExpectNear(See({0, 0}), {0, 1, 0, 1});
    ExpectNear(See({1, 0}), {0, 0, 1, 1});
    EXPECT_EQ(renderer.WorldBounds(), (Box{{0.5f, 0, 0}, {2, 2, 0}}));
}

TEST_F(ParticleSystem, WithATrailAreAsLongAsTheirWay) {
    system.playOnWake = false;
    system.Stop();
    system.Clear();
    auto& renderer = system.Owner().Add<ParticleRenderer>();
    renderer.trail = 0.5f;
    system.size = 0.2f;
    system.speed = -2;  // it falls
    system.lifetime = 100;
    system.Emit(1);
    for (float length : {0.4f, 1.f, 1.f}) {  // never from above its start, and no longer than half a second's way
        Step(length == 0.4f ? 0.2f : 0.8f);
        Box seen = renderer.WorldBounds();
        EXPECT_NEAR(seen.extents.y * 2, length + 0.1f, 0.02f);
        EXPECT_NEAR(seen.extents.x * 2, 0.2f, 0.01f);
        EXPECT_LE(seen.Max().y, 0.01f);
    }
}

}
