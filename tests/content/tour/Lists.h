#pragma once

#include "content/tour/Tour.h"

namespace Content {

// The people of a town: ten thousand rows, which a dozen objects show.
void ConfigureListPage(AddressableScreenConfig& config);

// The days of a year in a grid.
void ConfigureGridPage(AddressableScreenConfig& config);

}
