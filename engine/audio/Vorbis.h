#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

/// Decodes Ogg Vorbis. The mixer could, but it stands still meanwhile, and so does every thread that plays a sound:
/// for a piece of music, that is a third of a second.
struct Vorbis {
    static bool Recognises(std::string_view file) { return file.starts_with("OggS"); }
    static double Seconds(std::string_view file);
    /// Samples of 16 bits, with the rate and the outputs that are asked for. Throws when the file is broken.
    static std::vector<std::uint8_t> Decode(std::string_view file, int samplesPerSecond, int outputs);
};

} // namespace engine
