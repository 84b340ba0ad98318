#pragma once

#include "store/catalogue/StoreCellConfiguration.h"

namespace Content {

// Sets the picture of the offer's card: the icons of up to three items, or a gem. The picture is made when
// the card is first shown.
void AddOfferPicture(
    Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView::StoreCellConfiguration& card);

}
