#pragma once

#include "store/cells/StoreCellTemplates.h"

namespace Content {

// The cards on which the store shows its offers: as wide as what they show needs, and as high as there is
// room.
Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView::StoreCellTemplates StoreCards();

}
