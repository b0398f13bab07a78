#include "game/core/bundles/ContentBundle.h"

#include <cstdio>
#include <filesystem>
#include <fmt/core.h>
#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>

// A step of the build. It packs each folder of "content/bundles" into a bundle with the same name, and writes the
// catalog of bundles and the hashes that the game compares. "catalog.json" in the same folder defines how each bundle
// is loaded, and which assets are also copied into the program in case their bundle is missing. Further sources add
// their files to the same bundles.
//
//     packer <output folder> <content/bundles> <further sources>...

namespace fs = std::filesystem;
using json = nlohmann::ordered_json;

namespace {

std::string Read(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error("Can't read " + path.string());
    return {std::istreambuf_iterator<char>(file), {}};
}

void Write(const fs::path& path, const std::string& bytes) {
    fs::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    if (!file.write(bytes.data(), static_cast<std::streamsize>(bytes.size())))
        throw std::runtime_error("Can't write " + path.string());
}

void Pack(const std::vector<fs::path>& sources, const fs::path& output) {
    const json settings = json::parse(Read(sources.front() / "catalog.json"));
    const json& builtIn = settings.at("builtInCopies");
    fs::remove_all(output / "bundles"); // may contain files from an earlier build
    fs::remove_all(output / "resources/Data");

    json manifest = json::object();
    json entries = json::array();
    // Sorted by name, so that the result is the same on every machine.
    std::map<std::string, std::map<std::string, std::string>> bundles;
    for (const fs::path& source : sources)
        for (const auto& entry : fs::recursive_directory_iterator(source)) {
            const fs::path &path = entry.path(), folder = path.parent_path();
            if (entry.is_directory() || folder == source) continue;
            if (!bundles[folder.filename()].emplace(path.filename(), Read(path)).second)
                throw std::runtime_error(path.string() + " is in two of the sources");
        }

    for (const auto& [name, files] : bundles) {
        for (const auto& [file, bytes] : files)
            if (name == "data" &&
                std::find(builtIn.begin(), builtIn.end(), fs::path(file).stem().string()) != builtIn.end())
                Write(output / "resources/Data" / file, bytes);
        const std::string bundle = ContentBundle::Pack(name, files);
        Write(output / "bundles" / name, bundle);
        manifest[name] = ContentBundle::Hash(bundle);

        json entry = {{"name", name}, {"bundleUri", "file:bundles/" + name}};
        entry.update(settings.at("bundles").value(name, json::object()));
        entries.push_back(std::move(entry));
    }

    const std::string hashes = manifest.dump(2);
    Write(output / "bundles/manifest", ContentBundle::Pack("manifest", {{"AssetBundleManifest.json", hashes}}));
    const json catalog = {{"BuildType", "Normal"},
                          {"AndroidBundles",
                           {{"manifest", "file:bundles/manifest"},
                            {"version", ContentBundle::Hash(hashes).substr(0, 8)},
                            {"bundles", entries}}}};
    Write(output / "resources/AssetBundles.json", catalog.dump(2));
}

} // namespace

int main(int argc, char** argv) {
    if (argc < 3) {
        std::fputs("packer <output folder> <content/bundles> <further sources>...\n", stderr);
        return 2;
    }
    try {
        Pack({argv + 2, argv + argc}, argv[1]);
    } catch (const std::exception& error) {
        std::fputs(fmt::format("packer: {}\n", error.what()).c_str(), stderr);
        return 1;
    }
}
