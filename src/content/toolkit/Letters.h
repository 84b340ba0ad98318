#pragma once

namespace Content {

// The size of letters that can be read on a small screen, too.
float Legible(float size);

}
