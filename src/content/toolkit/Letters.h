#pragma once

namespace Content {

// The font size, raised to a readable minimum on phones.
float ReadableFontSize(float size);

}
