#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A source of files, such as a folder or a content bundle.
class AssetSource {
public:
    virtual ~AssetSource() = default;
    virtual bool Has(const std::string& path) const = 0;
    /// Returns nothing if there is no such file. Thread-safe.
    virtual std::optional<std::string> Read(const std::string& path) const = 0;
    virtual std::vector<std::string> List() const = 0;
};

/// The files of the game's content, named by paths such as "layouts/StandardMenu.xml" or "resources/Icons/coin.svg".
class Assets {
public:
    /// Adds a source. If several sources have a file, the one added last is used.
    static void Add(std::shared_ptr<const AssetSource> source);
    static void AddFolder(const std::string& folder);

    static bool Has(const std::string& path);
    /// Throws if there is no such file.
    static std::string Read(const std::string& path);
    static std::optional<std::string> TryRead(const std::string& path);
    /// Returns the paths that begin with `prefix`, sorted.
    static std::vector<std::string> List(std::string_view prefix = {});

    /// Returns the path of a resource, or nothing if it doesn't exist. Names have no extension: "Icons/coin".
    static std::optional<std::string> FindResource(const std::string& name);
};

} // namespace engine
