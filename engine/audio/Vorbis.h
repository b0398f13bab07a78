#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

/// Decodes Ogg Vorbis. SDL's mixer could do that, too, but while it decodes, every thread that plays a sound has to
/// wait.
struct Vorbis {
    static bool Recognises(std::string_view file) { return file.starts_with("OggS"); }
    static double Seconds(std::string_view file);
    /// Returns 16-bit samples with the given rate and number of channels. Throws if the file is damaged.
    static std::vector<std::uint8_t> Decode(std::string_view file, int samplesPerSecond, int outputs);
};

} // namespace engine
