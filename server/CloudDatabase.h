#pragma once

#include "services/backend/storage/Sql.h"

#include <filesystem>
#include <memory>

namespace server {

/// Whether to check a whole SQLite database for damage. This takes a while, so the server does it, but commands don't.
enum class DamageCheck { Run, Skip };

/// Opens the PostgreSQL database in KORVANE_DATABASE or, if this is unset, SQLite in the folder. Throws `StorageError`.
std::unique_ptr<services::backend::Sql> OpenCloudDatabase(const std::filesystem::path& folder, DamageCheck check);

} // namespace server
