#pragma once

#include "engine/tasks/Disposable.h"
#include "player/click/IWorldClick.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick::Data {

// The state of one press on the world, from its beginning to its end.
class InteractionContext final : public Engine::Counted,
                                 public IWorldClickInteraction,
                                 public IWorldClickInfo,
                                 public Engine::IDisposable {
public:
    InteractionContext(Engine::Handle<Engine::Camera> camera, std::vector<RayCastCollisionData> targets)
        : _camera(std::move(camera))
        , _targets(std::move(targets)) {}

    const Engine::Handle<Engine::Camera>& Camera() const override { return _camera; }

    const std::vector<RayCastCollisionData>& Targets() const override { return _targets; }

    const InteractionCommands& Candidates() const override { return _candidates; }

    // Commands that objects refuse. Instead of its usual effect, each tells the player the reason.
    InteractionCommands Refused;

    // Determines the best of these commands. Those that are not refused are the candidates.
    void SetResults(InteractionCommands commands);

    // The command for a short press, or none.
    const Engine::Ref<InteractionCommand>& Best() const { return _best; }

    // Completes with the command that the press results in, or with none if the player must choose.
    Engine::Task<Engine::Ref<InteractionCommand>> Click() const { return _click.Task(); }

    void CompleteSingle() override { _click.TrySetResult(_best); }

    void CompleteMany() override { _click.TrySetResult(nullptr); }

    void Dispose() override { _click.TrySetCancelled(); }

private:
    Engine::Ref<InteractionCommand> ChooseBest(const InteractionCommands& commands) const;

    const Engine::Handle<Engine::Camera> _camera;
    const std::vector<RayCastCollisionData> _targets;
    InteractionCommands _candidates;
    Engine::Ref<InteractionCommand> _best;
    const Engine::TaskSource<Engine::Ref<InteractionCommand>> _click;
};

}
