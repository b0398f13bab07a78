#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/shop/sales/CurrentSale.h"

/// Wakes the sales with each menu, and keeps their buttons at the top of the shop, in the carousel and on the shortcut.
class SalesSection : public SceneSingleton<SalesSection> {
public:
    /// Only its button, until the sales next change.
    void InstantiateSale(const CurrentSale& sale) const;

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void VisualizeAvailableSales();
    void WatchEnds();

    engine::Ref<engine::SceneObject> dailySaleContainer;
    std::vector<CurrentSale> shown;
};
