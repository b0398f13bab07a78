#pragma once

#include <filesystem>

/// The content that comes with the program: scenes, layouts, pictures and sounds as plain files, and what the build
/// packed into bundles.
namespace BuiltInContent {

/// Makes the built-in content available to the engine and to bundle downloads. Further calls have no effect.
void Open();
/// Returns the folder that the build packs into: bundles, their catalog, and copies of some catalogs.
std::filesystem::path PackedFolder();

} // namespace BuiltInContent
