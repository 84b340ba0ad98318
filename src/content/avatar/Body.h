#pragma once

#include "avatar/assembly/Recipe.h"
#include "content/avatar/Anatomy.h"
#include "content/avatar/sculpting/Form.h"

// What people look like without clothes, as they are modelled: see Anatomy.h.
namespace Content::Avatar {

// The shapes that clothes are cut from.
struct BodyShapes {
    Sculpting::Field Trunk;
    Sculpting::Field Neck;
    Sculpting::Field Arms;
    Sculpting::Field Hands;
    Sculpting::Field Legs;
    Sculpting::Field Feet;
    Sculpting::Field Head;
    // All of it.
    Sculpting::Field Whole;
};

const BodyShapes& Body();

// Parts of the skin that clothes can hide.
namespace Region {
inline constexpr char Trunk[] = "Trunk";
inline constexpr char Hips[] = "Hips";
inline constexpr char UpperArms[] = "UpperArms";
inline constexpr char Forearms[] = "Forearms";
inline constexpr char Thighs[] = "Thighs";
inline constexpr char Shins[] = "Shins";
inline constexpr char Feet[] = "Feet";
// Of hair: what is under a hat.
inline constexpr char Crown[] = "Crown";
}

// Where these regions end: how far from the shoulder along the arm, and how high up. Clothes reach a little
// beyond what they hide.
inline constexpr float UpperArmEnd = 0.19f;
inline constexpr float ForearmEnd = 0.48f;
inline constexpr float TrunkStart = 1;
inline constexpr float HipStart = 0.8f;
inline constexpr float ThighStart = 0.6f;
inline constexpr float ShinStart = 0.03f;

// The usual kind of body.
AvatarAssembly::Race MakeAdam();

// A small one: shorter legs and a larger head.
AvatarAssembly::Race MakePip();

// How long Pip's legs are, as a part of Adam's.
inline constexpr float PipLegs = 0.72f;

// A form as the figure's assembly takes it.
AvatarAssembly::Piece MakePiece(const Sculpting::Form& form, std::string region = "");

}
