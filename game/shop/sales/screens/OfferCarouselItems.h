#pragma once

#include "engine/scene/Component.h"
#include "game/shop/sales/CurrentSale.h"

#include <optional>

/// A "ui/RailButton" that opens an offer.
class OfferCarouselItemBase : public engine::Component {
public:
    /// Items with a higher priority come first.
    virtual int GetPriority() const = 0;
    virtual void OnClick() = 0;
    /// Returns whether the item is removed when the sales are shown again.
    virtual bool CanRemove() const { return false; }

    void OnCreate() override;
};

class SaleOfferCarouselItem : public OfferCarouselItemBase {
public:
    void Initialize(const CurrentSale& shown);
    const CurrentSale& Sale() const { return sale; }

    int GetPriority() const override { return sale.item.priority; }
    void OnClick() override;
    bool CanRemove() const override { return true; }

private:
    CurrentSale sale;
};

/// An item for a feature. The feature decides when to show it and what a tap opens. There is at most one of each type.
template <class Item, int priority> class FeatureCarouselItem : public OfferCarouselItemBase {
public:
    int GetPriority() const override { return priority; }
    void OnClick() override {
        if (open) open();
    }

protected:
    inline static engine::Ref<Item> instance;
    inline static std::function<void()> open;
};

/// Shows a countdown to the end of the season.
class BattlePassCarouselItem : public FeatureCarouselItem<BattlePassCarouselItem, 999> {
public:
    static void ShowInCarousel(bool show, std::function<void()> onTap);
    void OnStart() override;
};

class CinemaOfferCarouselItem : public FeatureCarouselItem<CinemaOfferCarouselItem, -100> {
public:
    static void ShowInCarousel(bool show, std::function<void()> onTap);
    /// Counts down to the next show of the ad cinema. If `nextShow` is empty, the item advertises today's show instead.
    static void ShowWait(std::optional<engine::DateTime> nextShow);
};
