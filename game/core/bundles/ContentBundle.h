#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Catalogs, pictures and layouts that travel together in one file, so that they can change without an update.
/// Assets are named without their ending and are unpacked when they are asked for.
class ContentBundle {
public:
    /// Throws when the bytes are no whole bundle.
    static std::shared_ptr<const ContentBundle> Open(std::string bytes);

    const std::string& Name() const { return name; }
    bool Has(const std::string& asset) const { return assets.contains(asset); }
    std::optional<std::string> Read(const std::string& asset) const;
    /// The asset's file name, which tells its kind by the ending. Empty when there is none.
    std::string FileName(const std::string& asset) const;
    std::vector<std::string> AssetNames() const;

    /// Makes a bundle file of whole files by their names. The same files always give the same bytes.
    /// Throws when two of them differ only by their ending.
    static std::string Pack(const std::string& name, const std::map<std::string, std::string>& files);
    /// What tells two versions of a bundle apart: 32 hexadecimal digits of the file's content.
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
