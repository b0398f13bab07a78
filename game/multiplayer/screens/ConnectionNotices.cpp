// Tells the player what has happened to their connection, or to the other player.

#include "engine/scene/Scene.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/screens/UIControl.h"
#include "game/battle/screens/hud/UIHUD.h"
#include "game/multiplayer/match/MatchInterruptions.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/notices/Ticker.h"
#include "game/ui/popups/GenericPopup.h"

namespace {

using Notice = MatchInterruptions::Notice;

constexpr float noticeSeconds = 2;

void Tell(Notice notice, const std::function<void()>& answer) {
    const auto popup = [&](const char* title, std::vector<GenericPopupMessage> messages, const char* button) {
        TDCore::UIHUD::ShowGenericPopup({.title = title,
                                         .messages = std::move(messages),
                                         .okText = button,
                                         .onOk = answer,
                                         .manualCloseOnly = true,
                                         .needsAnswer = answer != nullptr});
    };
    const auto ticker = [](const char* tag, std::string value) {
        Ticker::Show({tag, {std::move(value)}}, noticeSeconds);
    };
    const std::string opponent = TextStyles::UsernameInText(GameController::match.opponent.name);
    const engine::Picture icon("Icons/warning");

    switch (notice) {
    case Notice::Disconnected: // the server may never come back, so there must be another way out
        return TDCore::UIHUD::ShowGenericPopup({.title = "tltDisconnect",
                                                .messages = {{"msgConnLost", icon}},
                                                .okText = "btnReconnect",
                                                .cancelText = "txtLeave",
                                                .onOk = answer,
                                                .onCancel = &TDCore::GameControl::Surrender,
                                                .titleColour = TitleColours::Red,
                                                .manualCloseOnly = true,
                                                .needsAnswer = true});
    case Notice::NoInternet: return popup("txtNoInternetTitle", {{"txtWaitingForInternet"}}, "txtLeave");
    case Notice::Connecting: return popup("txtConnecting", {{"txtConnecting2"}}, "txtLeave");
    case Notice::Connected: // closes by itself, because the match goes on behind it
        return TDCore::UIHUD::ShowGenericPopup(
            {.title = "txtConnected", .messages = {{"txtConnected"}}, .okText = "txtOkay", .seconds = noticeSeconds});
    case Notice::TimedOut: return popup("txtFailedToConnect", {{"txtConnectionTimedOut"}}, "txtLeave");
    case Notice::ForfeitedOffline: return popup("tltMatchForfeited", {{"msgUnstableConnect", icon}}, "txtOk");
    case Notice::ForfeitedAway:
        return popup("tltMatchForfeited", {{"msgUnstableConnect", icon}, {"msgDontSwitchApp"}}, "txtOk");
    case Notice::OpponentLeft: return ticker("txtOpponentDisconnected", opponent);
    case Notice::OpponentLost: return Ticker::Show({"txtVictoryAfterAll", {opponent}}, 2 * noticeSeconds);
    case Notice::OpponentBack: return ticker("txtOpponentReconnected", opponent);
    case Notice::CaughtUp:
        return ticker("msgAwayTooLong", std::to_string(MatchInterruptions::MAX_TIME_ALLOWED_IN_BACKGROUND_AI));
    }
}

void HideControls() {
    if (auto* control = engine::SceneManager::FindFirst<TDCore::UIControl>()) control->DisableAllUI();
}

const engine::PermanentSubscription showsNotices(MatchInterruptions::onNotice, &Tell);
const engine::PermanentSubscription hidesControls(MatchInterruptions::onLeaving, &HideControls);

} // namespace
