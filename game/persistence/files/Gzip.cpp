/*
 * Packs and unpacks whole strings in memory with zlib. Each call has its own stream, which is
 * ended before the result is checked, so an error from zlib doesn't leak it.
 */
#include "game/persistence/files/Gzip.h"

#include <stdexcept>
#include <zlib.h>

namespace {
constexpr int gzipWindow = 15 + 16; // the largest window, with the header and trailer of gzip

void SetInput(z_stream& stream, std::string_view bytes) {
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
}
} // namespace

std::string Gzip::Compress(std::string_view bytes) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::runtime_error("compression failed");
    // The bound is the largest size the result can have, so a single `deflate` call with
    // `Z_FINISH` is enough.
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    SetInput(stream, bytes);
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    const int result = deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    if (result != Z_STREAM_END) throw std::runtime_error("compression failed");
    return packed;
}

std::string Gzip::Decompress(std::string_view bytes) {
    z_stream stream{};
    if (inflateInit2(&stream, gzipWindow) != Z_OK) throw std::runtime_error("decompression failed");
    SetInput(stream, bytes);
    std::string unpacked;
    int result = Z_OK;
    // Unpacks up to 65536 bytes per round: 150000 bytes arrive as 65536, 65536 and 18928. Input
    // that is cut off ends the loop with an error, since zlib can't progress.
    while (result == Z_OK) {
        char part[65536];
        stream.next_out = reinterpret_cast<Bytef*>(part);
        stream.avail_out = sizeof(part);
        result = inflate(&stream, Z_NO_FLUSH);
        unpacked.append(part, sizeof(part) - stream.avail_out);
    }
    inflateEnd(&stream);
    if (result != Z_STREAM_END) throw std::runtime_error("the content is damaged");
    return unpacked;
}
