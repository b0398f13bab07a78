// Connects runs to their matches. This can't depend on the events page, which doesn't exist during a match.

#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/core/utilities/NbRandom.h"
#include "game/events/special/DraftPickGenerator.h"
#include "game/events/special/EventRun.h"
#include "game/events/special/SpecialEventsDataHandler.h"
#include "game/opponents/matchups/EventOpponents.h"
#include "game/persistence/record/UserData.h"

namespace {

/// The last opponent that was drawn. Only added to the run when the match begins, because a search draws twice and may
/// be cancelled.
std::optional<int> drawnLoadout;

std::optional<MatchSide> AddAILoadout(EventID type) {
    drawnLoadout.reset();
    const UserSpecialEventsData* run = UserData::Instance()->SpecialEvent(type);
    if (run == nullptr) return std::nullopt;
    auto opponent = DraftPickGenerator::DrawOpponent(*run, NbRandom::GetCurrentRandomInstance());
    if (!opponent) return std::nullopt;
    drawnLoadout = opponent->loadoutId;
    return std::move(opponent->side);
}

void RememberEventOpponent() {
    if (GameController::IsSpecialEventGame() && drawnLoadout)
        UserData::Instance()->AddAIOpponentProfileID(GameController::match.eventId, *drawnLoadout);
}

void DealNextMirrorDeck(const MatchOutcome&) {
    if (!GameController::IsSpecialEvent(EventID::Mirror)) return;
    if (const auto event = SpecialEventsDataHandler::EventOfRun(EventID::Mirror))
        EventRun(*event).PlayEventWithPresetRoster();
}

const bool eventMatchesAreJoined = [] {
    EventOpponents::draw = &AddAILoadout;
    EventOpponents::featureRecordings = &SpecialEventsDataHandler::GetActiveCassettePath;
    MatchEntry::onEntered.Subscribe(&RememberEventOpponent);
    Settlement::onSettled.Subscribe(&DealNextMirrorDeck);
    return true;
}();

} // namespace
