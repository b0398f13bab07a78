#pragma once

#include "game/persistence/record/fields/ChurnTracker.h"

class CatalogCheck;

/// The treatments that `ChurnManager` can start, as live operations define them.
struct ChurnCatalog {
    std::vector<ChurnData> churnData;

    static const ChurnCatalog& Current();

    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};
