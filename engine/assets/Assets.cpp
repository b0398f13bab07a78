/*
 * Looks up content files in one shared list of sources and turns resource names into paths. Newer
 * sources stand first in the list, so the first one that has a file wins. Lookups copy the list
 * under the mutex and then ask the sources without holding it, so slow disk access doesn't block
 * other threads. The index of resource names is built when first needed, and again once a source
 * has been added.
 */
#include "engine/assets/Assets.h"

#include "engine/platform/Files.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <mutex>
#include <set>
#include <stdexcept>

namespace engine {
namespace fs = std::filesystem;

namespace {

class FolderSource : public AssetSource {
public:
    explicit FolderSource(fs::path folder) : folder(std::move(folder)) {}

    bool Has(const std::string& path) const override { return fs::is_regular_file(folder / path); }
    std::optional<std::string> Read(const std::string& path) const override {
        FileContent file = ReadFile(folder / path);
        return file ? std::optional(std::move(file.bytes)) : std::nullopt;
    }
    std::vector<std::string> List() const override {
        std::vector<std::string> paths;
        // Paths are made relative to the folder and get forward slashes on every platform, so that
        // they can be passed back to `Read` and compared with prefixes.
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file()) paths.push_back(entry.path().lexically_relative(folder).generic_string());
        return paths;
    }

private:
    fs::path folder;
};

using AssetSources = std::vector<std::shared_ptr<const AssetSource>>;

struct State {
    std::mutex mutex;
    AssetSources sources;
    std::map<std::string, std::string> resources; // paths by name without extension
    std::size_t sourcesListed = 0;                ///< The number of sources that `resources` covers.
};
// The state is created on first use and never freed, so it is still there for code that runs while
// static objects are destroyed.
State& Shared() {
    static auto* state = new State;
    return *state;
}

// Returns a copy, whose shared pointers keep the sources alive after the lock is released.
AssetSources Sources() {
    std::lock_guard lock(Shared().mutex);
    return Shared().sources;
}

} // namespace

void Assets::Add(std::shared_ptr<const AssetSource> source) {
    std::lock_guard lock(Shared().mutex);
    Shared().sources.insert(Shared().sources.begin(), std::move(source));
}
void Assets::AddFolder(const std::string& folder) { Add(std::make_shared<FolderSource>(folder)); }

bool Assets::Has(const std::string& path) {
    const auto sources = Sources();
    return std::any_of(sources.begin(), sources.end(), [&](const auto& source) { return source->Has(path); });
}

std::optional<std::string> Assets::TryRead(const std::string& path) {
    for (const auto& source : Sources())
        if (auto content = source->Read(path)) return content;
    return std::nullopt;
}

std::string Assets::Read(const std::string& path) {
    if (auto content = TryRead(path)) return *std::move(content);
    throw std::runtime_error("There is no file " + path);
}

static std::vector<std::string> ListIn(const AssetSources& sources, std::string_view prefix) {
    std::set<std::string> paths;
    for (const auto& source : sources)
        for (std::string& path : source->List())
            if (path.starts_with(prefix)) paths.insert(std::move(path));
    return {paths.begin(), paths.end()};
}

std::vector<std::string> Assets::List(std::string_view prefix) { return ListIn(Sources(), prefix); }

std::optional<std::string> Assets::FindResource(const std::string& name) {
    State& state = Shared();
    std::unique_lock lock(state.mutex);
    if (state.sourcesListed < state.sources.size()) {
        const AssetSources sources = state.sources;
        lock.unlock(); // listing takes long, and other threads may need the lock
        std::map<std::string, std::string> resources;
        const std::string folder = "resources/";
        for (const std::string& path : ListIn(sources, folder)) {
            // The search starts at the last slash, so dots in folder names don't count. For
            // "resources/Icons/coin.svg", the dot is at 20 and the folder has 10 characters, which
            // gives "Icons/coin". Without a dot, the name reaches to the end of the path.
            const std::size_t dot = path.find('.', path.rfind('/'));
            // `emplace` keeps the first entry. If files differ only in their extension, the path
            // that sorts first wins: "coin.png" before "coin.svg".
            resources.emplace(path.substr(folder.size(), dot - folder.size()), path);
        }
        lock.lock();
        // Another thread may have stored a listing in the meantime. Sources are only ever added,
        // so the larger count is the newer listing, and an older one must not replace it.
        if (sources.size() > state.sourcesListed) {
            state.resources = std::move(resources);
            state.sourcesListed = sources.size();
        }
    }
    const auto found = state.resources.find(name);
    if (found == state.resources.end()) return std::nullopt;
    return found->second;
}

} // namespace engine
