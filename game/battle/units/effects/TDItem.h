#pragma once

#include "engine/core/Fields.h"
#include "engine/drawing/Picture.h"

#include <string>

namespace TDCore {

/// What effects, abilities and perks have in common in their databases.
struct TDItem {
    int prefabID = -1;   ///< The id of the record in its database.
    int instanceID = -1; ///< The `instanceID` of an effect's giver, or an ability's index in its match.
    engine::Picture icon;
    std::string name = "Item";
    std::string desp = "Item's description";

    void Describe(engine::Fields& f) {
        f("prefabID", prefabID)("instanceID", instanceID)("icon", icon)("name", name)("desp", desp);
    }
};

} // namespace TDCore
