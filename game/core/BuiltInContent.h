#pragma once

#include <filesystem>

/// The files that come with the program: scenes, layouts, pictures and sounds as they are, and what the build packed.
namespace BuiltInContent {

/// Lets the engine and the content host find them. Calling it again is nothing.
void Open();
/// What the build packed: bundles, their catalog, and the copies that the program carries itself.
std::filesystem::path PackedFolder();

} // namespace BuiltInContent
