#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

/// Something for sale. Layout "ui/OfferCard". Its child "Price" is a "ui/PriceButton", and its child "Goods" can
/// contain a card or a tile instead of the picture.
class OfferCard : public engine::Component {
public:
    /// Empty fields aren't shown.
    struct Offer {
        LocText title;
        engine::Picture picture;
        LocText amount;
        LocText seal;            ///< A few characters, such as "x2" or "-30%".
        bool isFeatured = false; ///< Whether the offer is shown on a golden plate.
        bool isSoldOut = false;
    };
    void Show(const Offer& offer);
};
