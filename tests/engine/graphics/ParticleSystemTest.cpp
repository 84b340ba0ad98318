#include "engine/graphics/ParticleSystem.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

class ParticleSystemTest : public EngineTest {
protected:
    ParticleSystem& Add(SceneNode& node) {
        auto& system = node.Add<ParticleSystem>();
        system.Stop();
        system.Clear();
        system._settings.PlaysByItself = false;
        system._settings.Duration = 1;
        system._settings.IsLooping = false;
        system._settings.Rate = 10;
        system._settings.StartLifetime = 0.5f;
        return system;
    }
};

}

TEST_F(ParticleSystemTest, EmitsItsParticlesAndEnds) {
    SceneNode& node = NewNode("Smoke");
    ParticleSystem& system = Add(node);
    ParticleSystem& below = Add(node.AddChild("Sparks"));
    below._settings.Burst = 3;
    below._settings.Rate = 0;
    below._settings.StartLifetime = 1.5f;
    EXPECT_FALSE(system.IsAlive());
    system.Play();
    EXPECT_EQ(below.ParticleCount(), 3);
    Turn(0.25);
    EXPECT_EQ(system.ParticleCount(), 2);
    Turn(0.25, 3);
    EXPECT_FALSE(system.IsPlaying());
    Turn(0.25, 3);
    EXPECT_EQ(system.ParticleCount(), 0);
    EXPECT_FALSE(system.IsAlive());
}

TEST_F(ParticleSystemTest, KeepsToItsMaximumAndTakesChangedParticles) {
    ParticleSystem& system = Add(NewNode("Bubbles"));
    system._settings.MaximumCount = 8;
    system._settings.StartLifetime = 100;
    system.Emit(20);
    ASSERT_EQ(system.ParticleCount(), 8);
    std::vector<Particle> particles = system.Particles();
    for (std::size_t i = 3; i < particles.size(); ++i)
        particles[i].RemainingLifetime = -1;
    system.SetParticles(particles);
    system._settings.MaximumCount = 3;
    Turn(0.1);
    EXPECT_EQ(system.ParticleCount(), 3);
}

TEST_F(ParticleSystemTest, PelletsFlyAlongItsDirectionWithinItsCone) {
    SceneNode& node = NewNode("Muzzle");
    ParticleSystem& system = Add(node);
    system._settings.ConeAngle = 10;
    system._settings.StartSpeed = 20;
    system._settings.StartLifetime = 5;
    node.Transform().SetRotation(LookRotation(Axis::Right));
    system.Emit(12);
    Turn(1);
    ASSERT_EQ(system.ParticleCount(), 12);
    for (const Particle& pellet : system.Particles()) {
        EXPECT_NEAR(Length(pellet.Position), 20, 1e-3f);
        EXPECT_LE(Angle(pellet.Position, Axis::Right), 10.01f);
    }
}
