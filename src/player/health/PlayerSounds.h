#pragma once

#include "engine/tasks/Task.h"

// What everybody hears of a player's health. The sounds are items of the catalogue; without them it is quiet.
namespace Quenlow::Zimbary::Gameplay::Player {

Engine::Task<> PlayHitSound();

// Ends when the sound has begun. Never fails: who can't be heard dies as well.
Engine::Task<> PlayDeathSound();

}
