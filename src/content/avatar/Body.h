#pragma once

#include "avatar/assembly/Recipe.h"
#include "content/avatar/Anatomy.h"
#include "sculpting/SculptedMesh.h"

// The bodies of people without clothes, modelled in the bind pose (see Anatomy.h).
namespace Content::Avatar {

// The fields of the body's parts, from which clothes are derived.
struct BodyShapes {
    Sculpting::Field Trunk;
    Sculpting::Field Neck;
    Sculpting::Field Arms;
    Sculpting::Field Hands;
    Sculpting::Field Legs;
    Sculpting::Field Feet;
    Sculpting::Field Head;
    // The union of all parts.
    Sculpting::Field Whole;
};

const BodyShapes& Body();

// Names of the body regions that clothes can hide.
namespace Region {
inline constexpr char Trunk[] = "Trunk";
inline constexpr char Hips[] = "Hips";
inline constexpr char UpperArms[] = "UpperArms";
inline constexpr char Forearms[] = "Forearms";
inline constexpr char Thighs[] = "Thighs";
inline constexpr char Shins[] = "Shins";
inline constexpr char Feet[] = "Feet";
// The hair that hats cover.
inline constexpr char Crown[] = "Crown";
// What an apron covers of a coat: the part below the waist, and the buttons.
inline constexpr char CoatFront[] = "CoatFront";
// The part of a shirt below the waist, which is tucked into a skirt.
inline constexpr char ShirtHem[] = "ShirtHem";
}

// The limits of the regions: distances from the shoulder along the arm, and heights above the figure's
// origin. Clothes reach a little beyond the regions that they hide.
inline constexpr float UpperArmEnd = 0.19f;
inline constexpr float ForearmEnd = 0.48f;
inline constexpr float TrunkStart = 1;
inline constexpr float HipStart = 0.8f;
inline constexpr float ThighStart = 0.6f;
inline constexpr float ShinStart = 0.03f;

// The standard body.
AvatarAssembly::Race MakeAdam();

// A small body with shorter legs and a larger head.
AvatarAssembly::Race MakePip();

// Length of Pip's legs relative to Adam's.
inline constexpr float PipLegs = 0.72f;

// Converts a mesh to a skinned piece for the assembly of figures. The region lets clothes hide it.
AvatarAssembly::Piece MakePiece(const Sculpting::SculptedMesh& mesh, std::string region = "");

}
