#pragma once

#include "engine/drawing/Picture.h"

#include <memory>
#include <vector>

namespace engine {
class Fields;
}

/// A kind of item as screens show it.
struct InventoryItemObject {
    int id = 0;
    engine::Picture uiImage;
    std::string name, description;
    void Describe(engine::Fields& f);
};

/// All kinds of item. An id is the place in the list, whatever the file says.
struct InventoryDatabaseObject {
    std::vector<std::shared_ptr<InventoryItemObject>> itemObjects;

    /// None for an unknown id.
    std::shared_ptr<const InventoryItemObject> GetItemObject(int id) const;
    void Describe(engine::Fields& f);
};
