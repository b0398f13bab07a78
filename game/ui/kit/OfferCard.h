#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

/// Something for sale. Layout "ui/OfferCard"; its child "Price" is a "ui/PriceButton", and "Goods" takes a card or a
/// tile in the place of the picture.
class OfferCard : public engine::Component {
public:
    /// What is empty isn't shown.
    struct Offer {
        LocText title;
        engine::Picture picture;
        LocText amount;
        LocText seal;            ///< "x2", "-30%": a few letters.
        bool isFeatured = false; ///< On gold.
        bool isSoldOut = false;
    };
    void Show(const Offer& offer);
};
