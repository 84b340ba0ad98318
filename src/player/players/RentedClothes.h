#pragma once

#include <vector>

// Clothes that the player wears without having access to them, like an outfit that he was lent. The device
// remembers what he wore in their place. Clothes are given as item ids.
namespace Quenlow::Zimbary::Gameplay::Player::RentedClothes {

// Must be called before the player changes his clothes.
void RememberOwn(const std::vector<int>& worn, const std::vector<int>& next);

// Replaces rented clothes by the player's own ones, and forgets what was remembered about them.
std::vector<int> Return(const std::vector<int>& worn);

}
