/*
 * Emits particles from a disc, moves them frame by frame and draws them as squares that face the
 * camera. Play starts a round, OnFrame ages the particles and emits new ones, and AddTo turns the
 * current ones into triangles. Particles are kept in world space, so those already in flight do
 * not follow the node. Play, Stop and Clear also act on the systems below this one, and IsAlive
 * asks them too.
 */
#include "engine/graphics/ParticleSystem.h"

#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "engine/values/Random.h"

namespace Engine {

namespace {

// A round dot that fades towards its edge.
struct SoftDot {
    static constexpr int Side = 32;

    SoftDot() {
        Image image(Side, Side);
        for (int y = 0; y < Side; ++y) {
            for (int x = 0; x < Side; ++x) {
                // Measured from the pixel's centre, with 1 at the rim. The dot is opaque up to
                // half the radius, has half its alpha at 0.75 and is clear from 1 on.
                const float distance = Length((Vector2(x, y) + 0.5f) / (Side / 2.0f) - 1.0f);
                image.At(x, y) = Color(1, 1, 1, glm::smoothstep(1.0f, 0.5f, distance));
            }
        }
        Picture = Make<Texture>(std::move(image));
    }

    Ref<Texture> Picture;
};

float Pick(const FloatRange& range) {
    return Random::Shared().Range(range.Minimum, range.Maximum);
}

}

template <class F>
void ParticleSystem::ForEachBelow(const F& function) const {
    // Starts at the children rather than at this node, which would find this system again and make
    // Play call itself without end.
    for (int i = 0; i < Node().ChildCount(); ++i) {
        for (const Handle<ParticleSystem>& below : Node().Child(i).GetAllInChildren<ParticleSystem>())
            function(*below);
    }
}

void ParticleSystem::Play() {
    // Calling this while it plays neither restarts the round nor repeats the burst.
    if (!std::exchange(_isPlaying, true)) {
        _time = 0;
        _due = 0;
        Emit(_settings.Burst);
    }
    ForEachBelow([](ParticleSystem& below) { below.Play(); });
}

void ParticleSystem::Stop() {
    // Ends only the emission: particles in flight live out their time, and IsAlive stays true
    // until the last is gone.
    _isPlaying = false;
    ForEachBelow([](ParticleSystem& below) { below.Stop(); });
}

void ParticleSystem::Clear() {
    _particles.clear();
    ForEachBelow([](ParticleSystem& below) { below.Clear(); });
}

bool ParticleSystem::IsAlive() const {
    bool isAlive = _isPlaying || !_particles.empty();
    ForEachBelow([&](const ParticleSystem& below) { isAlive = isAlive || below.IsAlive(); });
    return isAlive;
}

void ParticleSystem::Emit(int count) {
    const auto& transform = Transform();
    const float scale = transform.WorldScale().y;
    for (int i = 0; i < count && ParticleCount() < _settings.MaximumCount; ++i) {
        // The same spot sets both place and direction. At a cone angle of 45 degrees the slant is
        // 1, so a particle from the centre flies straight ahead and one from the rim at 45
        // degrees. The angle stops at 89 because the tangent grows without limit towards 90.
        const Vector2 spot = Random::Shared().InsideUnitCircle();
        // Particles from the rim of the disc fly outwards the most.
        const float slant = std::tan(std::clamp(_settings.ConeAngle, 0.0f, 89.0f) * DegreesToRadians);
        const Vector3 way = Normalized(Vector3(spot * slant, 1));
        Particle particle;
        particle.Position = transform.ToWorld(Vector3(spot * _settings.ConeRadius, 0));
        particle.Velocity = transform.DirectionToWorld(way) * Pick(_settings.StartSpeed) * scale;
        particle.StartLifetime = particle.RemainingLifetime = Pick(_settings.StartLifetime);
        particle.Size = Pick(_settings.StartSize) * scale;
        particle.Rotation = Pick(_settings.StartRotation);
        particle.Spin = Pick(_settings.Spin);
        particle.Color = _settings.StartColor;
        _particles.push_back(particle);
    }
}

void ParticleSystem::OnEnabled() {
    Renderer::OnEnabled();
    if (_settings.PlaysByItself)
        Play();
}

void ParticleSystem::OnFrame() {
    const float seconds = Clock::FrameDuration();
    for (Particle& particle : _particles) {
        particle.RemainingLifetime -= seconds;
        particle.Velocity.y -= _settings.Gravity * seconds;
        particle.Position += particle.Velocity * seconds;
        particle.Rotation += particle.Spin * seconds;
    }
    // Removed before anything is emitted, so that the dead do not count towards the maximum.
    std::erase_if(_particles, [](const Particle& particle) { return particle.RemainingLifetime <= 0; });
    if (!_isPlaying)
        return;
    // If a round ends within the frame, the next one begins at once.
    for (float left = seconds; left > 0 && _isPlaying;) {
        // With a duration of 1, a time of 0.9 and a frame of 0.3, the first step is 0.1 and ends
        // the round; a looping system then bursts and spends the other 0.2 in the next round.
        const float step = std::min(left, std::max(_settings.Duration - _time, 0.0f));
        _due += step * _settings.Rate;
        _time += step;
        left -= step;
        if (_time < _settings.Duration)
            break;
        _time = 0;
        // Without a duration each step would be 0 and the loop would never end, so such a system
        // stops here.
        _isPlaying = _settings.IsLooping && _settings.Duration > 0;
        if (_isPlaying)
            Emit(_settings.Burst);
    }
    // The fraction waits for later frames, so that low rates work too: 10 a second at 60 frames a
    // second makes one particle about every sixth frame. The limit comes before the conversion, as
    // a float too large for an int has no defined result.
    const float whole = std::floor(_due);
    _due -= whole;
    Emit(static_cast<int>(std::min(whole, static_cast<float>(_settings.MaximumCount))));
}

Bounds ParticleSystem::Bounds() const {
    Engine::Bounds bounds{Transform().Position(), Vector3()};
    float largest = 0;
    for (const Particle& particle : _particles) {
        bounds.Include(particle.Position);
        largest = std::max(largest, particle.Size);
    }
    // A particle starts at its full size, so an end size below 1 must not shrink the margin.
    bounds.Extents += Vector3(largest * std::max(_settings.EndSize, 1.0f));
    return bounds;
}

void ParticleSystem::AddTo(Picture& picture) {
    _list->Clear();
    Ref<Texture> texture = SharedMaterial() ? SharedMaterial()->MainTexture() : nullptr;
    if (!texture)
        texture = Part<SoftDot>().Picture;
    // Negated, so that the farthest come first and nearer ones blend over them: distances of 3 and
    // 5 give -9 and -25.
    const auto distance = [&](const Particle& particle) {
        const Vector3 offset = particle.Position - picture.Eye();
        return -Dot(offset, offset);
    };
    std::vector<Particle> sorted = _particles;
    std::ranges::sort(sorted, {}, distance);
    // Particles fade out near the camera, where a single one would cover much of the view.
    constexpr float Gone = 0.4f;
    constexpr float Whole = 1.4f;
    for (const Particle& particle : sorted) {
        const float visibility = InverseLerp(Gone, Whole, Distance(particle.Position, picture.Eye()));
        // Runs from 0 at birth to 1 at the end; a lifetime of 0 counts as the end and avoids a
        // division by zero.
        const float age =
            particle.StartLifetime > 0 ? 1 - particle.RemainingLifetime / particle.StartLifetime : 1;
        // Halved because the corners lie this far to both sides of the centre. Size 2 with an end
        // size of 0.5 gives 0.75 at half the lifetime.
        const float size = particle.Size * Lerp(1, _settings.EndSize, age) / 2;
        const Color32 color =
            particle.Color * Lerp(Color::White, _settings.EndColor, age) * Color(1, 1, 1, visibility);
        const float angle = particle.Rotation * DegreesToRadians;
        const Vector3 right = (picture.Right() * std::cos(angle) + picture.Up() * std::sin(angle)) * size;
        const Vector3 up = (picture.Up() * std::cos(angle) - picture.Right() * std::sin(angle)) * size;
        const std::array<DrawList::Vertex, 4> corners{{{particle.Position - right - up, {0, 0}, color},
            {particle.Position - right + up, {0, 1}, color}, {particle.Position + right + up, {1, 1}, color},
            {particle.Position + right - up, {1, 0}, color}}};
        constexpr std::array<std::uint32_t, 6> Corners{0, 1, 2, 0, 2, 3};
        _list->AddTriangles(corners, Corners, texture);
    }
    // The corners are already in world space, hence the identity matrix.
    picture.AddList(*this, *_list, Matrix4(1));
}

}
