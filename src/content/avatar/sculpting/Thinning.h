#pragma once

#include "content/avatar/sculpting/Form.h"

namespace Content::Sculpting {

// The same form with fewer triangles: where it is nearly even, they become larger, but their edges not longer
// than this, so that it can still bend. No point of the surface moves much further than the tolerance. Open
// edges stay as they are.
Form Thinned(const Form& form, float tolerance, float longestEdge);

}
