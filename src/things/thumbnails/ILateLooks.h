#pragma once

#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Tech::ThumbnailGenerator {

// A part of a thing that gets its meshes only after the thing has been made. Pictures are taken of templates,
// where nothing happens by itself, so the stage asks for them.
class ILateLooks {
public:
    virtual ~ILateLooks() = default;

    // Ends when all is there to be seen.
    virtual Engine::Task<> Show() = 0;
};

}
