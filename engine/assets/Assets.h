#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Where built-in files come from: a folder, or a pack that the build made.
class AssetSource {
public:
    virtual ~AssetSource() = default;
    virtual bool Has(const std::string& path) const = 0;
    /// None when there is no such file. May be called from any thread.
    virtual std::optional<std::string> Read(const std::string& path) const = 0;
    virtual std::vector<std::string> List() const = 0;
};

/// The built-in files of the game, named by paths such as "layouts/Home.xml" or "resources/Icons/coin.svg".
class Assets {
public:
    /// Later sources are asked first.
    static void Add(std::shared_ptr<const AssetSource> source);
    static void AddFolder(const std::string& folder);

    static bool Has(const std::string& path);
    /// Throws when there is no such file.
    static std::string Read(const std::string& path);
    static std::optional<std::string> TryRead(const std::string& path);
    /// All paths that begin with this text, sorted.
    static std::vector<std::string> List(std::string_view prefix = {});

    /// A resource is named without its ending: "Data/players". None when no file has that name.
    static std::optional<std::string> FindResource(const std::string& name);
};

} // namespace engine
