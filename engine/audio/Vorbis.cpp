/*
 * Reads Ogg Vorbis data from memory through libvorbisfile, and lets SDL convert the samples to the
 * wanted rate and number of channels. Both functions open the file with `OpenFile`, which closes
 * it again even if an exception is thrown. The bytes aren't copied, so the caller's view must stay
 * valid during the call.
 */
#include "engine/audio/Vorbis.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <SDL2/SDL.h>
#include <memory>
#include <stdexcept>
#include <vorbis/vorbisfile.h>

namespace engine {
namespace {

SDL_RWops* Bytes(void* source) { return static_cast<SDL_RWops*>(source); }

// There is no function for closing, because `OpenFile` owns the source. SDL's seek returns the new
// position, but the library expects 0 for success, so the result is translated.
constexpr ov_callbacks fromMemory{
    .read_func = [](void* to, std::size_t size, std::size_t count,
                    void* source) { return SDL_RWread(Bytes(source), to, size, count); },
    .seek_func = [](void* source, ogg_int64_t by,
                    int from) { return SDL_RWseek(Bytes(source), by, from) < 0 ? -1 : 0; },
    .close_func = nullptr,
    .tell_func = [](void* source) { return static_cast<long>(SDL_RWtell(Bytes(source))); }};

// `source` is declared before `vorbis`, and `ov_clear` runs in the destructor's body, so the
// source outlives the decoder that reads from it. Copies are forbidden because each would clear
// the same decoder data.
struct OpenFile {
    explicit OpenFile(std::string_view file)
        : source(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), SDL_RWclose) {
        if (!source || ov_open_callbacks(source.get(), &vorbis, nullptr, 0, fromMemory) != 0)
            throw std::runtime_error("This isn't an Ogg Vorbis file");
    }
    OpenFile(const OpenFile&) = delete;
    ~OpenFile() { ov_clear(&vorbis); }

    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> source;
    OggVorbis_File vorbis;
};

} // namespace

double Vorbis::Seconds(std::string_view file) {
    OpenFile opened(file);
    return ov_time_total(&opened.vorbis, -1);
}

std::vector<std::uint8_t> Vorbis::Decode(std::string_view file, int samplesPerSecond, int outputs) {
    OpenFile opened(file);
    OggVorbis_File& vorbis = opened.vorbis;
    const vorbis_info& info = *ov_info(&vorbis, -1);
    SDL_AudioCVT conversion;
    if (SDL_BuildAudioCVT(&conversion, AUDIO_S16SYS, static_cast<Uint8>(info.channels), static_cast<int>(info.rate),
                          AUDIO_S16SYS, static_cast<Uint8>(outputs), samplesPerSecond) < 0)
        throw std::runtime_error(SDL_GetError());

    constexpr int sampleBytes = 2;
    // The total counts samples per channel. One second of stereo at 44100 Hz takes 44100 * 2 * 2 =
    // 176400 bytes.
    const auto size = static_cast<std::size_t>(ov_pcm_total(&vorbis, -1) * info.channels * sampleBytes);
    std::vector<std::uint8_t> samples(size * conversion.len_mult); // large enough to convert them in place
    // `ov_read` returns only a small piece at a time, so it is called until the buffer has `size`
    // bytes. A result of 0 means that the file ended early, and a negative one is an error.
    for (std::size_t done = 0; done < size;) {
        const long read =
            ov_read(&vorbis, reinterpret_cast<char*>(samples.data() + done), static_cast<int>(size - done),
                    SDL_BYTEORDER == SDL_BIG_ENDIAN, sampleBytes, true, nullptr);
        if (read <= 0) throw std::runtime_error("The sound file is incomplete");
        done += read;
    }
    conversion.buf = samples.data();
    conversion.len = static_cast<int>(size);
    if (SDL_ConvertAudio(&conversion) != 0) throw std::runtime_error(SDL_GetError());
    // The buffer was sized for the conversion's largest need. `len_cvt` is the length that was
    // really produced.
    samples.resize(conversion.len_cvt);
    samples.shrink_to_fit();
    return samples;
}

} // namespace engine
