#pragma once

#include "engine/tasks/Task.h"

// The sounds of players' health. They are items of the catalogue; missing ones are not played.
namespace Quenlow::Zimbary::Gameplay::Player {

Engine::Task<> PlayHitSound();

// Completes when the sound has started. Never throws, so that a missing sound can't interrupt the handling of
// a death.
Engine::Task<> PlayDeathSound();

}
