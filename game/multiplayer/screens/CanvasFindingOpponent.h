#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/ui/framework/NbModal.h"

namespace engine {
class Image;
}
namespace TDCore {
class Duelist;
}
class LocalizedTMPro;

/// The window through which every match starts. It shows the search, falls back to a bot when nobody comes in time,
/// and once the opponent is known shows him and starts the match.
class CanvasFindingOpponent : public NbModal {
public:
    static constexpr float CONNECTION_TIMEOUT_SECONDS = 10;
    static constexpr float recordingTimeoutSeconds = 30; ///< Then the bot plays without one.

    /// Seconds for which a found opponent is shown before the match begins to load.
    float opponentFoundSeconds = 0;

    /// Takes the place of the one that is open. Not searching, the opponent is the room's other player or a bot.
    static void Open(MatchType type, bool searching, bool custom, EventID eventId);
    void CancelMatchmaking();

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;
    void OnAppQuit() override;

private:
    void Initialize(MatchType type, bool searching, bool custom, EventID eventId);
    void ShowSides(bool searching);
    void ShowSearch(const std::string& region);
    void Close();

    engine::Routine Search();
    engine::Routine FindOpponent();
    void StartBackupGameDueToNoMatchFound();
    void GiveUpConnecting();

    engine::Ref<LocalizedTMPro> titleText, searchingText, roomCodeText, regionText, opponentText, versusText;
    engine::Ref<engine::SceneObject> cancelButton, roomCode, tipsContainer, unknownOpponent;
    engine::Ref<engine::Image> tilingBG;
    engine::Ref<TDCore::Duelist> player, opponent;

    MatchType currentMatchType = MatchType::None;
    EventID currentEventID = EventID::NoEvent;
    bool customGame = false;
    bool isOpponentShown = false; ///< And nothing is staked yet.

    inline static engine::Ref<CanvasFindingOpponent> open;
};
