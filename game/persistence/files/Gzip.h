#pragma once

#include <string>
#include <string_view>

/// The gzip format, which ends with a checksum of the content. Thread-safe.
namespace Gzip {
std::string Compress(std::string_view bytes);
/// Throws if the bytes are damaged.
std::string Decompress(std::string_view bytes);
} // namespace Gzip
