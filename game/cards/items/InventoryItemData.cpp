/*
 * Stores item records as JSON in the data folder, either as plain text or compressed with Gzip.
 * `Write` converts to JSON and then compresses if needed, and `Read` takes the same steps
 * backwards. Both get the path from `PathOf`, so a file must be read in the form in which it was
 * written.
 */
#include "game/cards/items/InventoryItemData.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "game/persistence/files/Gzip.h"

void InventoryItemStaticData::Describe(engine::Fields& f) { f("id", id)("name", name)("type", type)("rarity", rarity); }

void InventoryItemDynamicData::Describe(engine::Fields& f) {
    f("id", id)("level", level)("amount", amount)("isSelected", isSelected)("isNew", isNew)("isLocked", isLocked);
}

void InventoryItemDynamicDataCatalog::Describe(engine::Fields& f) { f("items", items); }

// `filename()` drops the folders: "../a/items" becomes "items.json" in the JSON form and "items"
// in the binary form. The two forms are therefore separate files.
std::filesystem::path InventoryItemDynamicDataCatalog::PathOf(const std::string& fileName, Form form) {
    // The name may come from a downloaded layout, so it must not lead out of the folder.
    return engine::Folders::Data() / std::filesystem::path(fileName + (form == Form::Json ? ".json" : "")).filename();
}

std::optional<InventoryItemDynamicDataCatalog> InventoryItemDynamicDataCatalog::Read(const std::string& fileName,
                                                                                     Form form) {
    const std::filesystem::path path = PathOf(fileName, form);
    const engine::FileContent file = engine::ReadFile(path);
    // A missing file is normal before the first save, so it returns here without a warning.
    if (file.status == engine::FileContent::Status::Missing) return {};
    try {
        // Throwing sends a file that can't be read to the same handler as one that can't be
        // decompressed or parsed.
        if (!file) throw std::runtime_error(file.error);
        return engine::FromJson<InventoryItemDynamicDataCatalog>(form == Form::Json ? file.bytes
                                                                                    : Gzip::Decompress(file.bytes));
    } catch (const std::exception& error) {
        engine::Log::Warning("Inventory Load Failed : {}, error = {}", path.string(), error.what());
        // Once the file is moved aside, the next `Write` doesn't replace it.
        if (std::filesystem::is_regular_file(path)) engine::MoveAside(path);
        return {};
    }
}

void InventoryItemDynamicDataCatalog::Write(const std::string& fileName, Form form) const {
    const std::string json = engine::ToJson(*this);
    engine::WriteFile(PathOf(fileName, form), form == Form::Json ? json : Gzip::Compress(json));
}
