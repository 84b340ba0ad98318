#pragma once

#include "ui/lists/ASwipeFilter.h"

namespace Vostra::VXCore::Utils::UiUtils::MultipleNestedScrollHelper {

// The filter of an element that does something else with the drags that it keeps.
class FilterSwipeAtUiElementNoScroll final : public ASwipeFilter {};

}
