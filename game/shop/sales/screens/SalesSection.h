#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/shop/sales/CurrentSale.h"

/// Loads the sales when the menu opens, and shows them in the shop, the carousel and the shortcut.
class SalesSection : public SceneSingleton<SalesSection> {
public:
    /// Adds a button for the sale to the shop. Doesn't make the sale active.
    void InstantiateSale(const CurrentSale& sale) const;

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void VisualizeAvailableSales();
    void WatchEnds();

    engine::Ref<engine::SceneObject> dailySaleContainer;
    std::vector<CurrentSale> shown;
};
