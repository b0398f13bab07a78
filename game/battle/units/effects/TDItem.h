#pragma once

#include "engine/core/Fields.h"
#include "engine/drawing/Picture.h"

#include <string>

namespace TDCore {

/// What effects, abilities and perks have in common in their databases.
struct TDItem {
    int prefabID = -1;   ///< Which record of the database this is.
    int instanceID = -1; ///< Which use of it.
    engine::Picture icon;
    std::string name = "Item";
    std::string desp = "Item's description";

    void Describe(engine::Fields& f) {
        f("prefabID", prefabID)("instanceID", instanceID)("icon", icon)("name", name)("desp", desp);
    }
};

} // namespace TDCore
