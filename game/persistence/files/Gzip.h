#pragma once

#include <string>
#include <string_view>

/// The gzip format, which ends in a checksum of the content. Any thread.
namespace Gzip {
std::string Compress(std::string_view bytes);
/// Throws when the bytes are damaged.
std::string Decompress(std::string_view bytes);
} // namespace Gzip
