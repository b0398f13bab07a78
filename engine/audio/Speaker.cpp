#include "engine/audio/Speaker.h"

#include "engine/audio/Clip.h"
#include "engine/core/Log.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>
#include <algorithm>
#include <array>

namespace engine {
namespace {

// SDL detects the processor's features when it is first asked for them. If two threads ask at the same time, it can
// conclude that there are none, and then no sound is ever converted. So ask here, before there are other threads.
[[maybe_unused]] const SDL_bool processorIsKnown = SDL_HasSSE2();

/// Makes the silent driver SDL's last resort. This happens before `main`, since SDL's hints aren't thread-safe.
[[maybe_unused]] const bool silenceIsOffered = [] {
    std::string drivers;
    if (const char* wish = SDL_GetHint(SDL_HINT_AUDIODRIVER)) drivers = std::string(wish) + ",";
    else
        for (int i = 0; i < SDL_GetNumAudioDrivers(); ++i)
            if (const std::string name = SDL_GetAudioDriver(i); name != "disk" && name != "dummy")
                drivers += name + ",";
    return SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, (drivers + "dummy").c_str(), SDL_HINT_OVERRIDE);
}();

constexpr int samplesAtOnce = 1024;
// 1 dB less than the maximum, so that the loudest moments don't distort.
constexpr int masterVolume = MIX_MAX_VOLUME * 89 / 100;

struct Channel {
    Speaker::Voice voice = 0;
    Speaker::Settings settings;
};
constexpr std::uint32_t channelCount = 64;
std::array<Channel, channelCount> channels;
std::uint32_t started = 0;

/// Returns the channel of a voice, which is part of the voice's number, or -1 if the voice no longer has the channel.
int ChannelOf(Speaker::Voice voice) {
    const std::uint32_t channel = voice % channelCount;
    return voice != 0 && channels[channel].voice == voice ? static_cast<int>(channel) : -1;
}

void ApplyVolume(int channel) {
    const float volume = std::clamp(channels[channel].settings.volume, 0.0f, 1.0f);
    Mix_Volume(channel, static_cast<int>(volume * MIX_MAX_VOLUME + 0.5f));
}

/// Returns a free channel. If there is none, returns that of the least important sound that doesn't loop, or -1 if all
/// of them are more important than the new sound.
int FindChannel(int priority) {
    int best = -1;
    for (int i = 0; i < static_cast<int>(channelCount); ++i) {
        if (!Mix_Playing(i)) return i;
        const Speaker::Settings& settings = channels[i].settings;
        if (!settings.loop && settings.priority >= priority &&
            (best < 0 || settings.priority > channels[best].settings.priority))
            best = i;
    }
    return best;
}

bool OpenDevice() {
    return Mix_OpenAudioDevice(Speaker::samplesPerSecond, AUDIO_S16SYS, Speaker::outputs, samplesAtOnce, nullptr, 0) ==
           0;
}

} // namespace

void Speaker::Open() {
    static const bool opened = [] {
        if (!OpenDevice()) {
            Log::Info("No sound: {}", SDL_GetError());
            if (SDL_AudioInit("dummy") != 0 || !OpenDevice())
                throw std::runtime_error(std::string("Can't open the silent sound device: ") + SDL_GetError());
        }
        Mix_AllocateChannels(channelCount);
        Mix_MasterVolume(masterVolume);
        return true;
    }();
    (void)opened;
}

bool Speaker::IsHeard() {
    const char* driver = SDL_GetCurrentAudioDriver();
    return driver != nullptr && std::string_view(driver) != "dummy";
}

Speaker::Voice Speaker::Play(const Sound& sound, const Settings& settings) {
    if (!sound.clip || sound.clip->chunk == nullptr) return 0;
    const int channel = FindChannel(settings.priority);
    if (channel < 0) return 0;
    Mix_HaltChannel(channel);
    channels[channel] = {++started * channelCount + static_cast<std::uint32_t>(channel), settings};
    ApplyVolume(channel);
    Mix_PlayChannel(channel, sound.clip->chunk, settings.loop ? -1 : 0);
    return channels[channel].voice;
}

void Speaker::SetVolume(Voice voice, float volume) {
    const int channel = ChannelOf(voice);
    if (channel < 0 || channels[channel].settings.volume == volume) return;
    channels[channel].settings.volume = volume;
    ApplyVolume(channel);
}

void Speaker::SetPaused(Voice voice, bool paused) {
    const int channel = ChannelOf(voice);
    if (channel < 0) return;
    if (paused) Mix_Pause(channel);
    else Mix_Resume(channel);
}

void Speaker::Stop(Voice voice) {
    const int channel = ChannelOf(voice);
    if (channel < 0) return;
    channels[channel].voice = 0;
    Mix_HaltChannel(channel);
}

} // namespace engine
