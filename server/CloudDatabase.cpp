#include "server/CloudDatabase.h"

#include "server/Postgres.h"
#include "services/backend/storage/Sqlite.h"

#include <cstdlib>
#include <fmt/format.h>
#include <fstream>
#include <limits>

namespace server {

std::unique_ptr<services::backend::Sql> OpenCloudDatabase(const std::filesystem::path& folder, DamageCheck check) {
    using services::backend::Sqlite;
    if (const char* address = std::getenv("KORVANE_DATABASE"); address != nullptr && *address != '\0')
        return std::make_unique<Postgres>(address);
    std::filesystem::create_directories(folder);
    if (check == DamageCheck::Skip && !std::filesystem::exists(folder / Sqlite::defaultName))
        fmt::print(stderr, "{} had no cloud yet. If your server already runs, use its --data.\n", folder.string());
    // Read the whole file once, because the check then reads it in a random order. Do so before SQLite opens it:
    // closing the file afterwards would release SQLite's locks.
    constexpr auto all = std::numeric_limits<std::streamsize>::max();
    if (check == DamageCheck::Run) std::ifstream(folder / Sqlite::defaultName, std::ios::binary).ignore(all);
    auto file = std::make_unique<Sqlite>(folder / Sqlite::defaultName);
    if (check == DamageCheck::Run) file->Check();
    return file;
}

} // namespace server
