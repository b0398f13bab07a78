#include "engine/audio/Sound.h"

#include "engine/assets/Assets.h"
#include "engine/audio/Clip.h"
#include "engine/audio/Speaker.h"
#include "engine/core/Log.h"

#include <SDL2/SDL_mixer.h>
#include <map>
#include <mutex>
#include <stdexcept>

namespace engine {
namespace {

/// The decoders share state, so one sound is decoded at a time.
std::mutex decoding;

Mix_Chunk* Decode(const std::string& name) {
    const std::optional<std::string> path = Assets::FindResource(name);
    if (!path) throw std::runtime_error("There is no such sound");
    const std::string bytes = Assets::Read(*path);
    const std::lock_guard lock(decoding);
    Mix_Chunk* chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1);
    if (chunk == nullptr) throw std::runtime_error(Mix_GetError());
    return chunk;
}

} // namespace

std::shared_ptr<Sound::Clip> Sound::Find(const std::string& name) {
    static auto* clips = new std::map<std::string, std::shared_ptr<Clip>>; // decoded once, kept for the whole run
    std::shared_ptr<Clip>& clip = (*clips)[name];
    if (clip) return clip;
    clip = std::make_shared<Clip>();
    clip->loading = Task::Run([name, clip = clip] {
        try {
            Speaker::Open();
            clip->chunk = Decode(name);
            clip->seconds = clip->chunk->alen / Speaker::bytesPerSecond;
        } catch (...) {
            Log::CurrentException("Sound " + name);
        }
    });
    return clip;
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
