#pragma once

#include "services/backend/storage/Sql.h"

#include <filesystem>
#include <memory>

namespace server {

/// Looking at all of a file takes a while: the server does, a command doesn't.
enum class Damage { LookFor, DontLook };

/// PostgreSQL where KORVANE_DATABASE names one, else SQLite in this folder. Throws `StorageError`.
std::unique_ptr<services::backend::Sql> OpenCloudDatabase(const std::filesystem::path& folder, Damage damage);

} // namespace server
