#include "engine/platform/Folders.h"

#include <cstdlib>
#include <mutex>
#include <string>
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

fs::path Made(const fs::path& folder) {
    std::error_code reportedByFirstWrite;
    fs::create_directories(folder, reportedByFirstWrite);
    return folder;
}

fs::path Folder(const char* belowRoot, const char* variable, const char* belowHome) {
    fs::path folder;
    if (const fs::path root = Root(); !root.empty()) folder = root / belowRoot;
    else if (const fs::path base = FromEnvironment(variable); !base.empty()) folder = base / application;
    else if (const fs::path home = FromEnvironment("HOME"); !home.empty()) folder = home / belowHome / application;
    else folder = fs::temp_directory_path() / application / belowRoot; // for service accounts without a home folder
    return Made(folder);
}

} // namespace

fs::path Folders::Data() { return Folder("data", "XDG_DATA_HOME", ".local/share"); }
fs::path Folders::Cache() { return Folder("cache", "XDG_CACHE_HOME", ".cache"); }

fs::path Folders::Temporary() {
    if (const fs::path root = Root(); !root.empty()) return Folder("temporary", "", "");
    // All users of this machine share the system's temporary folder, so each of them gets a folder inside it.
    const fs::path folder = fs::temp_directory_path() / (application + ("-" + std::to_string(getuid())));
    return Made(folder);
}

void Folders::SetRoot(fs::path root) {
    const std::lock_guard lock(mutex);
    chosenRoot = std::move(root);
}

} // namespace engine
