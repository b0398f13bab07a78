#pragma once

#include "game/persistence/record/fields/ChurnTracker.h"

class CatalogCheck;

/// The interventions that live operations offer.
struct ChurnCatalog {
    std::vector<ChurnData> churnData;

    static const ChurnCatalog& Current();

    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};
