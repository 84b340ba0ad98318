#pragma once

#include "content/building/Shapes.h"
#include "engine/scene/Scene.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

// A control that is pushed from one second of the test to another.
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
    // Checks at the end that everything here has worked.
    void (*Check)(Engine::SceneNode& place);
};

Stand WalkerStand();
Stand SwingDoorStand();
Stand LampStand();
Stand SkittlesStand();
Stand CarStand();
Stand GreeterStand();
Stand CrowdStand();
