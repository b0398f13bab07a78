#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"

/// Plays a random track from its list through its own audio source, regardless of the player's sound settings.
class SystemPlayer : public engine::Component {
public:
    using Needs = engine::AudioSource;

    std::vector<engine::Sound> TrackList;

    void Play() {
        if (TrackList.empty()) return;
        auto& source = *GetComponent<engine::AudioSource>();
        source.Stop();
        source.sound = TrackList[engine::Random::Decoration().Range(0, static_cast<int>(TrackList.size()))];
        source.Play();
    }

    void SetMute(bool mute) { GetComponent<engine::AudioSource>()->mute = mute; }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("TrackList", TrackList)
            .Method("Play", this, &SystemPlayer::Play)
            .Method("SetMute", this, &SystemPlayer::SetMute);
    }
};

static const engine::Registered<SystemPlayer> registeredSystemPlayer;
