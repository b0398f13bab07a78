#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Catalogs, pictures and layouts in a single file, so that they can change without an update of the game. Assets are
/// identified by their file names without extension, and are decompressed when they are read.
class ContentBundle {
public:
    /// Throws if the bytes aren't a complete bundle.
    static std::shared_ptr<const ContentBundle> Open(std::string bytes);

    const std::string& Name() const { return name; }
    bool Has(const std::string& asset) const { return assets.contains(asset); }
    std::optional<std::string> Read(const std::string& asset) const;
    /// Returns the asset's file name, whose extension tells its kind, or an empty string if there is no such asset.
    std::string FileName(const std::string& asset) const;
    std::vector<std::string> AssetNames() const;

    /// Packs `files`, which maps file names to contents, into a bundle file, and returns its bytes. The same files
    /// always give the same bytes. Throws if two names differ only in their extensions.
    static std::string Pack(const std::string& name, const std::map<std::string, std::string>& files);
    /// Returns a hash that tells two versions of a bundle apart: 32 hexadecimal digits.
    static std::string Hash(std::string_view bytes);

private:
    struct Place {
        std::string fileName;
        std::size_t offset = 0, packedSize = 0, size = 0;
    };
    std::string name;
    std::string bytes;
    std::map<std::string, Place> assets;
};
