#pragma once

#include "content/avatar/sculpting/Form.h"

namespace Content::Avatar {

// Eyes with lids, brows and a mouth, painted onto the head, which follow bones of their own. Lids close by a
// stretch of -0.85 along y; the mouth opens by one of more than 1.
Sculpting::Form ModelFace();

}
