#pragma once

#include "avatar/view/CharacterView.h"
#include "engine/scene/Template.h"

// A figure of few bones. Its body and clothes are triangles, which tests recognize by their heights.
AvatarAssembly::Piece Triangle(std::string bone, float height, std::string region = "");

void BuildWardrobe(AvatarAssembly::Wardrobe& wardrobe);
void BuildAvatar(Engine::SceneNode& root);

std::vector<float> HeightsOf(const AvatarAssembly::AssembledAvatar& avatar);

// Adds the base clips, each of which holds the hips at x = 10 plus its number, and a layer without weight for
// each category of clips that replace them.
void BuildClips(Engine::AnimatorController& controller);

// A clip that holds the hips at this x coordinate for a second.
Engine::Ref<Engine::AnimationClip> Still(std::string name, float x, bool isLooping = true);

// A view of this avatar, with a hand and a movement module without a velocity.
void BuildView(Engine::SceneNode& root);
