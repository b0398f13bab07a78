#include "engine/platform/Folders.h"

#include <cstdlib>
#include <mutex>
#include <pwd.h>
#include <unistd.h>

namespace engine {
namespace fs = std::filesystem;

namespace {

constexpr const char* application = "korvane";

std::mutex mutex;
fs::path chosenRoot;

/// Returns an absolute path from the environment. The convention is to ignore relative ones.
fs::path FromEnvironment(const char* name) {
    const char* value = std::getenv(name);
    const fs::path path = value != nullptr ? value : "";
    return path.is_absolute() ? path : fs::path();
}

fs::path Root() {
    const std::lock_guard lock(mutex);
    if (!chosenRoot.empty()) return chosenRoot;
    const char* value = std::getenv("KORVANE_DATA");
    return value != nullptr && *value != '\0' ? fs::absolute(value) : fs::path();
}

/// Returns the home folder from the system's list of users. HOME may be unset, as when a service starts the game.
const fs::path& HomeInUserDatabase() {
    static const fs::path home = [] {
        const passwd* user = getpwuid(getuid());
        return user != nullptr ? user->pw_dir : "/";
    }();
    return home;
}

/// Creates the folder, and denies other users access to it, since the player's record contains a secret.
fs::path Made(const fs::path& folder) {
    std::error_code reportedByFirstWrite;
    fs::create_directories(folder, reportedByFirstWrite);
    constexpr fs::perms others = fs::perms::group_all | fs::perms::others_all;
    if ((fs::status(folder, reportedByFirstWrite).permissions() & others) != fs::perms::none)
        fs::permissions(folder, others, fs::perm_options::remove, reportedByFirstWrite);
    return folder;
}

fs::path Folder(const char* belowRoot, const char* variable, const char* belowHome) {
    fs::path folder;
    if (const fs::path root = Root(); !root.empty()) folder = root / belowRoot;
    else if (const fs::path base = FromEnvironment(variable); !base.empty()) folder = base / application;
    else if (const fs::path home = FromEnvironment("HOME"); !home.empty()) folder = home / belowHome / application;
    else folder = HomeInUserDatabase() / belowHome / application;
    return Made(folder);
}

} // namespace

fs::path Folders::Data() { return Folder("data", "XDG_DATA_HOME", ".local/share"); }
fs::path Folders::Cache() { return Folder("cache", "XDG_CACHE_HOME", ".cache"); }

fs::path Folders::Temporary() {
    // The system's temporary folder isn't safe: another user could put links there that lead to this player's files.
    return Root().empty() ? Made(Cache() / "temporary") : Folder("temporary", "", "");
}

void Folders::SetRoot(fs::path root) {
    const std::lock_guard lock(mutex);
    chosenRoot = std::move(root);
}

} // namespace engine
