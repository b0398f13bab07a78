#pragma once

#include "game/core/bundles/BundleType.h"

#include <memory>

class ContentBundle;

/// The content bundles in memory, and where an asset is found in them.
namespace LoadedBundles {

enum class Kind { Text, Picture, Layout };

struct Found {
    std::shared_ptr<const ContentBundle> bundle;
    std::string asset;
    explicit operator bool() const { return bundle != nullptr; }
    /// The name by which pictures and layouts of bundles are known to the engine.
    std::string ResourceName() const;
};

/// From now on the bundle's pictures and layouts are there for the engine too.
void Add(const std::string& name, std::shared_ptr<const ContentBundle> bundle);
void Remove(const std::string& name);
/// The bundle of exactly that name, or none.
std::shared_ptr<const ContentBundle> Get(const std::string& name);

/// Looks in all published forms of a bundle: the one on demand counts before the first-priority one.
Found Find(const std::string& bundle, const std::string& asset, Kind kind);
/// Looks in the bundle of exactly that name.
Found FindIn(const std::string& bundle, const std::string& asset, Kind kind);

} // namespace LoadedBundles
