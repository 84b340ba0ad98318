#pragma once

#include "avatar/view/CharacterView.h"
#include "engine/scene/Template.h"

// A figure of few bones, whose body and clothes are triangles: each is told from the others by its height.
AvatarAssembly::Piece Triangle(std::string bone, float height, std::string region = "");

void BuildWardrobe(AvatarAssembly::Wardrobe& wardrobe);
void BuildAvatar(Engine::SceneNode& root);

std::vector<float> HeightsOf(const AvatarAssembly::AssembledAvatar& avatar);

// The base clips, each of which holds the hips at x = 10 plus its number; and in layers of their own, without
// any weight, what plays in place of them.
void BuildClips(Engine::AnimatorController& controller);

// A clip that holds the hips there for a second.
Engine::Ref<Engine::AnimationClip> Still(std::string name, float x, bool isLooping = true);

// A view of this avatar, with a hand, and a module that nobody moves.
void BuildView(Engine::SceneNode& root);
