/*
 * Loads sounds in background tasks and shares each decoded clip between all sounds of the same
 * name. `Load` takes the clip from a map or starts a task that opens the speaker and decodes the
 * file. Until that task is done, `IsReady` is false and the clip's data must not be read.
 */
#include "engine/audio/Sound.h"

#include "engine/assets/Assets.h"
#include "engine/audio/Clip.h"
#include "engine/audio/Speaker.h"
#include "engine/audio/Vorbis.h"
#include "engine/core/Log.h"

#include <SDL2/SDL_mixer.h>
#include <map>
#include <mutex>
#include <stdexcept>

namespace engine {

/// Silences the sound wherever it is still playing.
Sound::Clip::~Clip() { Mix_FreeChunk(chunk); }

void Sound::Clip::Decode(const std::string& name) {
    const std::optional<std::string> path = Assets::FindResource(name);
    if (!path) throw std::runtime_error("There is no such sound");
    const std::string bytes = Assets::Read(*path);
    if (Vorbis::Recognises(bytes) && !Speaker::IsHeard()) {
        seconds = Vorbis::Seconds(bytes);
        return;
    }
    if (Vorbis::Recognises(bytes)) {
        // The chunk only points to these bytes, so `samples` must stay unchanged for as long as
        // the chunk exists.
        samples = Vorbis::Decode(bytes, Speaker::samplesPerSecond, Speaker::outputs);
        chunk = Mix_QuickLoad_RAW(samples.data(), static_cast<Uint32>(samples.size()));
    } else {
        static std::mutex decoding; // the mixer's decoders share state
        const std::lock_guard lock(decoding);
        chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1);
    }
    if (chunk == nullptr) throw std::runtime_error(Mix_GetError());
    // One second has 44100 * 2 * 2 = 176400 bytes, so a chunk of 352800 bytes lasts 2 seconds.
    seconds = chunk->alen / Speaker::bytesPerSecond;
}

std::shared_ptr<Sound::Clip>& Sound::Kept(const std::string& name) {
    static auto* clips = new std::map<std::string, std::shared_ptr<Clip>>;
    return (*clips)[name];
}

std::shared_ptr<Sound::Clip> Sound::Find(const std::string& name) {
    std::shared_ptr<Clip>& clip = Kept(name);
    if (clip) return clip;
    clip = std::make_shared<Clip>();
    clip->loading = Task::Run([name, clip = clip] {
        try {
            // The device must be open before decoding, because `IsHeard` depends on the driver in
            // use.
            Speaker::Open();
            clip->Decode(name);
        } catch (...) {
            // The task ends normally after an error. The clip then counts as ready, without a
            // chunk.
            Log::CurrentException("Sound " + name);
        }
    });
    return clip;
}

void Sound::Unload() {
    // Other sounds may still hold the clip, which is freed with the last reference. A later `Load`
    // decodes the file again.
    clip = nullptr;
    Kept(name) = nullptr;
}

void Sound::Load() const {
    if (!clip && !name.empty()) clip = Find(name);
}
bool Sound::IsReady() const {
    Load();
    return !clip || clip->loading->IsDone();
}
double Sound::Seconds() const { return clip && IsReady() ? clip->seconds : 0; }

} // namespace engine
