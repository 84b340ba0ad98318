#pragma once

#include "ui/lists/ASwipeFilter.h"

namespace Vostra::VXCore::Utils::UiUtils::MultipleNestedScrollHelper {

// The filter for an element that uses its drags for something other than scrolling.
class FilterSwipeAtUiElementNoScroll final : public ASwipeFilter {};

}
