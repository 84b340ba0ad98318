#pragma once

#include <vector>

namespace Engine {

class VirtualCamera;

// The virtual cameras that are on, the latest one last.
struct CameraOrder {
    std::vector<VirtualCamera*> On;
};

}
