/*
 * Runs the costumes and points of a point event during a match. At the start, it looks up the
 * rules of the running event and puts two callbacks into `EventCreeps::running`, one for the skins
 * of new creeps and one for kills. Kills change the record only in memory. `StorePoints` has it
 * written at calmer moments: a new wave, the end of the game, a pause, quitting or disabling.
 */
#include "game/events/points/EventCreepManager.h"

#include "engine/core/Text.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/waves/creeps/EventCreeps.h"
#include "game/events/points/PointEventInfoHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/EventFields.h"

static const engine::Registered<EventCreepManager> registeredEventCreepManager;

using TDCore::EventCreeps;

// Only the creep's name is converted to lower case, so `kind` has to be in lower case already.
static bool IsCreepKind(std::string_view creepName, std::string_view kind) {
    return engine::text::Lower(creepName).find(kind) != std::string::npos;
}

// Compares whole words: "speeder_boss" excludes "speeder" and "boss", but not "speed".
static bool Excludes(const std::string& exclusions, std::string_view word) {
    return std::ranges::count(engine::text::Split(exclusions, '_'), word) > 0;
}

void EventCreepManager::OnStart() {
    TDCore::onNewWaveE.Subscribe(this, [this](int) { StorePoints(); });
    TDCore::onGameOverE.Subscribe(this, [this](MatchResult) { StorePoints(); });
    // Rules that were injected before the start stay in force.
    if (data) return;
    const auto event = GameController::CountsForPlayer() ? PointEventInfoHandler::Active() : std::nullopt;
    const EventCreepData* rules = event ? EventCreepData::Of(event->Info().eventId) : nullptr;
    InjectCreepData(rules != nullptr ? std::optional(*rules) : std::nullopt);
}

void EventCreepManager::OnDisable() {
    StorePoints();
    // Also removes the callbacks from `EventCreeps::running`, because they point to this
    // component.
    InjectCreepData(std::nullopt);
}

void EventCreepManager::InjectCreepData(std::optional<EventCreepData> rules) {
    // Without a running event, the points would have no key to go to, so the rules are dropped.
    const auto event = rules ? PointEventInfoHandler::Active() : std::nullopt;
    data = event ? std::move(rules) : std::nullopt;
    EventCreeps::running.reset();
    if (!data) return;
    progressKey = event->Info().ProgressKey();
    // The inverted seed makes the draws repeatable for the same match without using the match's
    // own seed again.
    chance = engine::Random(~std::uint64_t{GameController::match.seed});
    EventCreeps::running = EventCreeps{.skinOf = std::bind_front(&EventCreepManager::GetEventSkin, this),
                                       .count = std::bind_front(&EventCreepManager::EventCreepKilled, this)};
}

// Needs `data`, which `GetEventSkin` checks first. A match can have several of these modes, and
// one excluded mode is enough.
bool EventCreepManager::IsMatchExcluded() const {
    const std::string& modes = data->gameModeExclusions;
    return (GameController::IsCoopGame() && Excludes(modes, "coop")) ||
           (GameController::IsSpecialEventGame() && Excludes(modes, "draft")) ||
           (GameController::IsPVPGame() && Excludes(modes, "pvp")) ||
           (GameController::IsTutorialGame() && Excludes(modes, "tutorial"));
}

int EventCreepManager::GetEventSkin(std::string_view creepName, bool isPlayer) {
    if (!data || !isPlayer || IsMatchExcluded()) return -1;
    for (const char* kind : {"speeder", "boss"})
        if (IsCreepKind(creepName, kind) && Excludes(data->creepExclusions, kind)) return -1;
    // The draw has to be below the chance, so a chance of 0 never gives a costume.
    return data->percentChance > static_cast<float>(chance.Range(0, 100)) ? data->creepSkin : -1;
}

void EventCreepManager::EventCreepKilled(std::string_view creepName) {
    if (!data) return;
    // A name that contains both words counts as a speeder.
    const float factor = IsCreepKind(creepName, "speeder") ? data->speedCreepPointFactor
                         : IsCreepKind(creepName, "boss")  ? data->largeCreepPointFactor
                                                           : 1;
    // Rounds each kill on its own, so fractions aren't carried over to the next one.
    const int points = Rounding::HalfToEvenInt(data->baseEventPoints * factor);
    // Adds in 64 bits and then clamps, because an overflowing `int` would be undefined behavior.
    const auto add = [points](int& sum) {
        sum = static_cast<int>(std::clamp<std::int64_t>(std::int64_t{sum} + points, INT32_MIN, INT32_MAX));
    };
    // Doesn't call `GrantEventPoints`, which would write the file in the middle of a wave.
    add(UserData::Instance()->userDataInfo.events.eventPoints[progressKey]);
    add(EventCreeps::running->pointsThisGame);
    hasUnstoredPoints = true;
}

void EventCreepManager::StorePoints() {
    // Clearing the flag keeps repeated calls from writing again without new points. The points are
    // already in the record, so 0 is granted just to have them stored.
    if (std::exchange(hasUnstoredPoints, false) && UserData::Available())
        UserData::Instance()->GrantEventPoints(progressKey, 0);
}
