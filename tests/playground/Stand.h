#pragma once

#include "content/Shapes.h"
#include "engine/scene/Scene.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

// What the player pushes, from one second of the play to another.
struct Push {
    std::string Control;
    double From = 0;
    double Until = 0;
    float Value = 1;
};

// One thing on the playground that nothing in the game shows yet. To add one, write a file with its function
// and name it in PlaygroundTest.cpp.
struct Stand {
    std::string Name;
    // The middle of its place, some 6 units wide and deep on level ground. People come from -z, where the
    // camera is.
    Engine::Vector3 Position;
    void (*Build)(Engine::SceneNode& place);
    std::vector<Push> Pushes = {};
    // When the play is over, expects that everything here has gone as it should.
    void (*Check)(Engine::SceneNode& place);
};

Stand WalkerStand();
Stand SwingDoorStand();
Stand LampStand();
Stand SkittlesStand();
Stand CarStand();
Stand GreeterStand();
Stand CrowdStand();
