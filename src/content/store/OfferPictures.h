#pragma once

#include "store/catalogue/StoreCellConfiguration.h"

namespace Content {

// Lets the card show what its offer gives: the pictures of up to three things, or a gem. They are taken when
// the card is first seen.
void AddOfferPicture(
    Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView::StoreCellConfiguration& card);

}
