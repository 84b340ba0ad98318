#pragma once

#include "animation/Skeleton.h"
#include "engine/graphics/Mesh.h"

#include <string>
#include <vector>

// What figures are put together from. All of it is plain data, so that any thread can make it.
namespace AvatarAssembly {

// A part of a body, or of what is worn on it: triangles whose corners follow bones. Corners have all of the
// first five, or none.
struct Piece {
    std::vector<Engine::Vector3> Positions;
    std::vector<Engine::Vector3> Normals;
    std::vector<Engine::Vector2> Coordinates;
    std::vector<Engine::Color32> Colors;
    // Their numbers are places in the two lists below.
    std::vector<Engine::BoneWeight> Weights;
    Engine::Mesh::Indices Indices;

    // The names of the bones, and for each the way from the piece's space to the bone's as it was modelled.
    std::vector<std::string> Bones;
    std::vector<Engine::Matrix4> BindPoses;

    // Under this name other things that are worn can hide it, as a coat hides the arms; empty if none does.
    std::string Region;
};

// A kind of body: its skin, and where its bones rest. All races have the same bones, so all clothes fit all.
struct Race {
    struct Bone {
        std::string Name;
        Engine::Skeleton::Place Rest;
    };

    std::vector<Piece> Body;
    // Those that are not listed stay where they are.
    std::vector<Bone> Bones;
};

// Something to wear: clothes, hair, a hat. Which slot of the wardrobe it takes says who puts it on.
struct Recipe {
    // A bone that comes with it, such as the tassel of a hat. It stays until someone takes it off.
    struct Bone {
        std::string Name;
        std::string Parent;
        Engine::Skeleton::Place Rest;
    };

    std::vector<Piece> Pieces;
    // Regions of the body, and of other things that are worn, that can't be seen below it.
    std::vector<std::string> Hides;
    std::vector<Bone> Bones;
};

}
