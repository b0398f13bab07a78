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

/// The window through which most matches start. A search ends with a bot if no player is found in time. In a room with
/// a code, the player waits as long as they like. Once the opponent or partner is known, the window shows them and
/// starts the match.
class CanvasFindingOpponent : public NbModal {
public:
    static constexpr float CONNECTION_TIMEOUT_SECONDS = 10;
    static constexpr float recordingTimeoutSeconds = 30; ///< After this time, the bot plays without a recording.

    /// The opponent or partner is shown for at least this number of seconds.
    float opponentFoundSeconds = 0;

    /// Opens the window, and closes an earlier one. If `searching` is false, the other player is in the room or a bot.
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
    bool isOpponentShown = false; ///< The opponent or partner is visible, but nothing is staked yet.

    inline static engine::Ref<CanvasFindingOpponent> open;
};
