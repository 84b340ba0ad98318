#pragma once

#include "store/cells/StoreCellTemplates.h"

namespace Content {

// The templates of the cards that show offers in the store. Their widths depend on the kind of offer; their
// height fills the list.
Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView::StoreCellTemplates StoreCards();

}
