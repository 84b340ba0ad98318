#pragma once

#include "animation/Skeleton.h"
#include "engine/graphics/Mesh.h"

#include <string>
#include <vector>

// The parts of figures. They are plain data, so any thread may make them.
namespace AvatarAssembly {

// A part of a body or of clothes: triangles whose vertices follow bones. Each of the first five lists has one
// element per vertex.
struct Piece {
    std::vector<Engine::Vector3> Positions;
    std::vector<Engine::Vector3> Normals;
    std::vector<Engine::Vector2> Coordinates;
    std::vector<Engine::Color32> Colors;
    // The bone indices in the weights refer to Bones and BindPoses.
    std::vector<Engine::BoneWeight> Weights;
    Engine::Mesh::Indices Indices;

    // The names of the bones.
    std::vector<std::string> Bones;
    // For each bone, the transformation from the piece's space to the bone's in the modelled pose.
    std::vector<Engine::Matrix4> BindPoses;

    // The name under which other clothes can hide the piece, as a coat hides the arms; empty if nothing hides
    // it.
    std::string Region;
};

// A kind of body: its skin and the rest pose of its bones. All races have the same bones, so all clothes fit
// all of them.
struct Race {
    struct Bone {
        std::string Name;
        Engine::Skeleton::Place Rest;
    };

    std::vector<Piece> Body;
    // Bones that are not listed keep their authored pose.
    std::vector<Bone> Bones;
};

// Something to wear: clothes, hair, a hat. The wearer decides on its slot.
struct Recipe {
    // A bone that the recipe adds, such as the tassel of a hat. It stays after the recipe is taken off, until
    // something removes it.
    struct Bone {
        std::string Name;
        std::string Parent;
        Engine::Skeleton::Place Rest;
    };

    std::vector<Piece> Pieces;
    // The regions of the body and of other clothes that this recipe covers.
    std::vector<std::string> Hides;
    std::vector<Bone> Bones;
};

}
