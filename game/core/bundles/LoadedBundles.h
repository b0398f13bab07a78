#pragma once

#include "game/core/bundles/BundleType.h"

#include <memory>

class ContentBundle;

/// The content bundles in memory, and functions that find assets in them.
namespace LoadedBundles {

enum class Kind { Text, Picture, Layout };

struct Found {
    std::shared_ptr<const ContentBundle> bundle;
    std::string asset;
    explicit operator bool() const { return bundle != nullptr; }
    /// Returns the name by which the engine finds this picture or layout.
    std::string ResourceName() const;
};

/// Adds a bundle, and makes its pictures and layouts available to the engine.
void Add(const std::string& name, std::shared_ptr<const ContentBundle> bundle);
void Remove(const std::string& name);
/// Returns the loaded bundle with exactly this name, or nullptr.
std::shared_ptr<const ContentBundle> Get(const std::string& name);

/// Searches the on-demand version of a bundle, or its first-priority version if there is no on-demand one. Then
/// searches the bundle with exactly this name.
Found Find(const std::string& bundle, const std::string& asset, Kind kind);
/// Searches only the bundle with exactly this name.
Found FindIn(const std::string& bundle, const std::string& asset, Kind kind);

} // namespace LoadedBundles
