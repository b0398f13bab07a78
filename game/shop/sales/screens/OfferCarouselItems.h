#pragma once

#include "engine/scene/Component.h"
#include "game/shop/sales/CurrentSale.h"

#include <optional>

/// A "ui/RailButton" that leads to an offer.
class OfferCarouselItemBase : public engine::Component {
public:
    /// Higher ones come first.
    virtual int GetPriority() const = 0;
    virtual void OnClick() = 0;
    /// It goes when the sales are shown anew.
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

/// The item of a feature, which says when it is there and what a tap opens. There is at most one of each.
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

/// Counts down to the season's end.
class BattlePassCarouselItem : public FeatureCarouselItem<BattlePassCarouselItem, 999> {
public:
    static void ShowInCarousel(bool show, std::function<void()> onTap);
    void OnStart() override;
};

class CinemaOfferCarouselItem : public FeatureCarouselItem<CinemaOfferCarouselItem, -100> {
public:
    static void ShowInCarousel(bool show, std::function<void()> onTap);
    /// Counts down to the next show. Without one to wait for, it invites to today's.
    static void ShowWait(std::optional<engine::DateTime> nextShow);
};
