#pragma once

#include "engine/drawing/Picture.h"

#include <memory>
#include <vector>

namespace engine {
class Fields;
}

/// A type of item, as screens show it.
struct InventoryItemObject {
    int id = 0;
    engine::Picture uiImage;
    std::string name, description;
    void Describe(engine::Fields& f);
};

/// All types of item. Their ids are their positions in the list, whatever the file says.
struct InventoryDatabaseObject {
    std::vector<std::shared_ptr<InventoryItemObject>> itemObjects;

    /// Returns nullptr if the id is unknown.
    std::shared_ptr<const InventoryItemObject> GetItemObject(int id) const;
    void Describe(engine::Fields& f);
};
