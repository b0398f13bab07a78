/*
 * Turns the moments of a match into calls of `AudioManager`. `OnCreate` reads the clip names and
 * subscribes to upgrades and the end of the match; the static methods then work on the one
 * instance. `playingGameMusic` remembers the track that was started last, so that it can be faded
 * out before another begins or when the bridge is destroyed.
 */
#include "game/battle/looks/AudioBridge.h"

#include "engine/assets/Assets.h"
#include "game/battle/match/TDCore.h"
#include "game/device/AudioManager.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace TDCore {

static const engine::Registered<AudioBridge> registeredAudioBridge;

constexpr float musicVolume = 0.8f, fadeSeconds = 1;

void AudioBridge::OnCreate() {
    // A second bridge must not subscribe too, or each of these events would play its sound twice.
    if (Available()) return;
    SceneSingleton::OnCreate();
    const auto sounds = nlohmann::json::parse(engine::Assets::Read("resources/Sounds/sounds.json"));
    for (const auto& [moment, clip] : sounds.at("audioBridge").items())
        if (moment == "gameMusic") clip.get_to(gameMusic);
        else clip.get_to(clips[moment]);

    // This event is raised for all of the player's upgrades, even for those that the other device has reported.
    onTowerUpgradedE.Subscribe(this, [](int, int, bool isPlayer) {
        if (isPlayer) OnPerkPurchased();
    });
    onGameOverE.Subscribe(this, [](MatchResult) {
        StopGameMusic();
        OnGameOver();
    });
}

/// Fades out the music however the match ends, because the sound player outlives the match.
void AudioBridge::OnDestroy() {
    if (!playingGameMusic.empty()) AudioManager::FadeOut(playingGameMusic, fadeSeconds);
}

void AudioBridge::Play(std::string_view moment) {
    if (!Available()) return;
    if (const auto found = Instance()->clips.find(moment); found != Instance()->clips.end()) PlaySound(found->second);
}

void AudioBridge::OnTowerMerged(int towerLevel) {
    constexpr int highest = 5;
    // Level 2 plays "towerMergedLevel3". Levels from 5 on, and negative ones, play
    // "towerMergedLevel6".
    Play(fmt::format("towerMergedLevel{}", (towerLevel >= 0 && towerLevel < highest ? towerLevel : highest) + 1));
}

void AudioBridge::PlaySound(const std::string& clip) {
    if (Available() && !clip.empty()) AudioManager::PlaySFX(clip);
}

// ---------------------------------------------------------------- music

void AudioBridge::PlayMusic(const std::string& clip) {
    if (!Available() || clip.empty() || !AudioManager::Available()) return;
    // Must come before the assignment below, since it empties `playingGameMusic`.
    StopGameMusic();
    AudioManager::FadeIn(clip, musicVolume, fadeSeconds);
    Instance()->playingGameMusic = clip;
}

// Ignores a clip that another track has already replaced, so a late call doesn't silence the newer
// one.
void AudioBridge::StopMusic(const std::string& clip) {
    if (Available() && clip == Instance()->playingGameMusic) StopGameMusic();
}

void AudioBridge::PlayGameMusic(int musicIndex) {
    if (!Available() || Instance()->gameMusic.empty()) return;
    const std::vector<std::string>& list = Instance()->gameMusic;
    // With three tracks, index 5 plays the last and -1 the first. The check for an empty list
    // above keeps the upper bound from falling below 0.
    PlayMusic(list[std::clamp(musicIndex, 0, static_cast<int>(list.size()) - 1)]);
}

void AudioBridge::StopGameMusic() {
    if (Available() && !Instance()->playingGameMusic.empty())
        AudioManager::FadeOut(std::exchange(Instance()->playingGameMusic, {}), fadeSeconds);
}

} // namespace TDCore
