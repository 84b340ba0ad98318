#pragma once

#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Tech::ThumbnailGenerator {

// A component that gets its meshes only at run time. Thumbnails are taken of templates, where no component
// runs, so ItemStage calls Show() first.
class IDeferredMeshes {
public:
    virtual ~IDeferredMeshes() = default;

    // Ends when all meshes are in place.
    virtual Engine::Task<> Show() = 0;
};

}
