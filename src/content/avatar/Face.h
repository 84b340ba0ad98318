#pragma once

#include "sculpting/SculptedMesh.h"

namespace Content::Avatar {

// Models eyes with lids, brows and a mouth on the surface of the head. Each part follows its own bone.
// Scaling a lid's bone to -0.85 along y closes the eye; scaling the mouth's bone above 1 opens the mouth.
Sculpting::SculptedMesh ModelFace();

}
