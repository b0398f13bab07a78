#pragma once

#include "engine/drawing/Picture.h"
#include "game/battle/units/databases/Database.h"

namespace TDCore {

/// A kind of resource that is gained and spent in a match, such as hammers.
struct RscItem {
    std::string name;
    engine::Picture icon;
    bool enableCarry = false;
    void Describe(engine::Fields& f) { f("name", name)("icon", icon)("enableCarry", enableCarry); }
};

class Rsc_DB : public Database<Rsc_DB, RscItem> {
public:
    static constexpr const char *path = "DB/RscDB", *list = "rscList";

    static int GetCount() { return static_cast<int>(GetList().size()); }
    static const std::string& GetName(int index) { return GetList().at(index)->name; }
    static const engine::Picture& GetIcon(int index) { return GetList().at(index)->icon; }
};

} // namespace TDCore
