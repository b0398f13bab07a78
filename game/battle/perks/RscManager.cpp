/*
 * Keeps one account per side, with the amounts held and the totals gained, and reports changes
 * through an event for each side. A gain passes through the perks and is rounded before it is
 * booked, while regeneration in `OnStep` skips the perks and pays both sides alike. Spending
 * checks all kinds first and lowers only what is held. `OnCreate` gives the lists one entry per
 * kind, and the other methods rely on these equal lengths. `CachedRsc` and `OnCreate` hand the
 * player's resources on to a later match through `TDSave`.
 */
#include "game/battle/perks/RscManager.h"

#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/perks/TDSave.h"
#include "game/battle/units/databases/Rsc_DB.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/recordings/CassetteRecorder.h"

#include <limits>

namespace TDCore {

static const engine::Registered<RscManager> registeredRscManager;

static bool IsCarried(std::size_t kind) { return TDSave::CarriesAll() || Rsc_DB::GetList().at(kind)->enableCarry; }

void RscManager::OnCreate() {
    if (Available()) {
        engine::Log::Error("Multiple RscManager in scene! ");
        SetEnabled(false);
        return;
    }
    SceneSingleton::OnCreate();
    // Entries that are already set stay. A kind without a rate gets 0 * 1 = 0 per second, so it
    // doesn't regenerate.
    MatchRscList(regenModList, 0);
    MatchRscList(regenMulList, 1);
    MatchRscList(regenCachedList, 0);
    MatchRscList(onlyHammers, 0);
    player.held.assign(onlyHammers.size(), MatchDescription::defaultStartingHammers);
    player.held.at(0) = GameController::match.startingHammers;
    // Copied before the carry-over below, so carried resources neither count as gained nor reach
    // the opponent.
    player.gained = player.held;
    opponent = player;
    carryOver |= TDSave::CarriesAll();
    // A saved list of another length is ignored as a whole, since its entries can't be matched to
    // the kinds.
    if (!carryOver || TDSave::cachedList.size() != player.held.size()) return;
    for (std::size_t kind = 0; kind < player.held.size(); ++kind)
        if (IsCarried(kind)) player.held[kind] = TDSave::cachedList[kind];
}

void RscManager::CachedRsc() {
    if (!Available() || !Instance()->carryOver) return;
    TDSave::cachedList = Instance()->player.held;
    // The placeholder keeps the later kinds at their index.
    for (std::size_t kind = 0; kind < TDSave::cachedList.size(); ++kind)
        if (!IsCarried(kind)) TDSave::cachedList[kind] = -1;
}

void RscManager::OnStart() {
    for (const bool isPlayer : {true, false}) RscChanged(isPlayer);
}

std::span<const int> RscManager::GetResourceList(bool isPlayer) {
    return Available() ? Instance()->Of(isPlayer).held : std::span<const int>();
}
int RscManager::GetRscAmount(bool isPlayer) { return Available() ? Instance()->Of(isPlayer).held.front() : 0; }
int RscManager::GetTotalRscGained(bool isPlayer) { return Available() ? Instance()->Of(isPlayer).gained.front() : 0; }

// ---------------------------------------------------------------- gaining

static int SaturatedSum(std::int64_t a, std::int64_t b) {
    using Limits = std::numeric_limits<int>;
    // Adding in 64 bits can't overflow for two `int` amounts, so the result stops at the limits of
    // `int`: 2147483647 + 1 stays 2147483647.
    return static_cast<int>(std::clamp<std::int64_t>(a + b, Limits::min(), Limits::max()));
}

void RscManager::Account::Add(std::size_t kind, int amount) {
    held[kind] = SaturatedSum(held[kind], amount);
    gained[kind] = SaturatedSum(gained[kind], amount);
}

void RscManager::GainRsc(const Amounts& gain, GainType type, bool isPlayer) {
    if (!Available() || !Instance()->Fits(gain)) return;
    for (std::size_t kind = 0; kind < gain.size(); ++kind) {
        const int amount = Rounding::HalfToEvenInt(PerkManager::ApplyRscGain(type, kind, gain[kind]));
        Instance()->Of(isPlayer).Add(kind, amount);
        // Reports only the player's hammers, after perks and rounding, so a gain that rounds to 0
        // isn't reported.
        if (isPlayer && type == GainType::RscTower && kind == 0 && amount >= 1) onRscGainedByRscTower(amount);
    }
    // A guest's own count is only an estimate, which the master's count replaces.
    if (GameController::IsMasterClient()) Instance()->RscChanged(isPlayer);
}

void RscManager::GainRsc(std::span<const int, 2> gain, GainType type, bool isPlayer) {
    static Amounts amounts; // reused, so that a kill doesn't allocate
    // `Fits` accepts these two entries only if there are exactly two kinds of resource.
    amounts.assign(gain.begin(), gain.end());
    GainRsc(amounts, type, isPlayer);
}

void RscManager::GainRsc(int hammers, bool isPlayer, GainType type) {
    if (Available()) GainRsc(Instance()->OnlyHammers(hammers), type, isPlayer);
}

static void OnBonusRsc(const Sender& sender, const RscManager::Amounts& gain, RscManager::GainType type,
                       bool sendersSide) {
    // Drops the whole message if its type has no name or an amount is negative.
    if (engine::NameOf(type).empty() || std::ranges::any_of(gain, [](float amount) { return amount < 0; })) return;
    RscManager::ConfirmBonusRscGain(gain, type, sender.Side(sendersSide));
}
static const RemoteCall<&OnBonusRsc> bonusRsc{"BonusRscRPC", From::Master};

// Books nothing itself: the gain is added where the call arrives, in `OnBonusRsc`.
void RscManager::GainBonusRsc(const Amounts& gain, GainType type, bool isPlayer) {
    bonusRsc.ToAll(gain, type, isPlayer);
}

void RscManager::ConfirmBonusRscGain(const Amounts& gain, GainType type, bool isPlayer) {
    // Records the amount before perks change it, and only the hammers.
    if (type == GainType::RscTower && isPlayer && !gain.empty() && !GameController::IsTutorialGame())
        CassetteRecorder::RecordAction(fmt::format("Bonus Rsc:{}", gain.front()));
    GainRsc(gain, type, isPlayer);
}

void RscManager::OnStep() {
    if (!regenerateRsc) return;
    bool paid = false;
    for (std::size_t kind = 0; kind < regenCachedList.size(); ++kind) {
        float& grown = regenCachedList[kind];
        // Fractions are kept until they exceed 1. With 2.5 * 2 = 5 per second, a step of 0.25 s
        // adds 1.25, of which 1 is paid and 0.25 stays. Exactly 1 still waits for a later step.
        grown += regenModList[kind] * regenMulList[kind] * engine::Time::Delta();
        if (!(grown > 1)) continue;
        const int whole = Rounding::ToInt(grown);
        grown -= static_cast<float>(whole);
        player.Add(kind, whole);
        opponent.Add(kind, whole);
        paid = true;
    }
    if (paid)
        for (const bool isPlayer : {true, false}) RscChanged(isPlayer);
}

void RscManager::ModifyRegenModRate(const Amounts& change) {
    if (Available()) ApplyModifier(Instance()->regenModList, change);
}
void RscManager::ModifyRegenMulRate(const Amounts& change) {
    if (Available()) ApplyModifier(Instance()->regenMulList, change);
}

// ---------------------------------------------------------------- spending

bool RscManager::HasSufficientRsc(const Amounts& cost, bool isPlayer) {
    if (cost.empty()) return true;
    if (!Available() || !Instance()->Fits(cost)) return false;
    return std::ranges::equal(cost, Instance()->Of(isPlayer).held,
                              [](float price, int held) { return price <= static_cast<float>(held); });
}

bool RscManager::SpendRsc(const Amounts& cost, bool isPlayer) {
    if (cost.empty()) return true;
    if (!HasSufficientRsc(cost, isPlayer)) return false;
    std::vector<int>& held = Instance()->Of(isPlayer).held;
    // Rounding can't take more than is held, because `held` is whole: a price of 2.6 needs at
    // least 3 and takes 3. The cost is widened before the minus, since the lowest `int` has no
    // positive counterpart.
    for (std::size_t kind = 0; kind < cost.size(); ++kind)
        held[kind] = SaturatedSum(held[kind], -std::int64_t{Rounding::HalfToEvenInt(cost[kind])});
    Instance()->RscChanged(isPlayer);
    return true;
}

bool RscManager::SpendRsc(int hammers, bool isPlayer) {
    // Without a manager, only a price of 0 can be paid.
    return Available() ? SpendRsc(Instance()->OnlyHammers(hammers), isPlayer) : hammers == 0;
}

void RscManager::SetRsc(const std::vector<int>& amounts, bool isPlayer, bool playEffect) {
    if (!Available()) return;
    std::vector<int>& held = Instance()->Of(isPlayer).held;
    // Leaves `gained` alone, and ignores amounts beyond the known kinds.
    std::copy_n(amounts.begin(), std::min(amounts.size(), held.size()), held.begin());
    Instance()->RscChanged(isPlayer, playEffect);
}

// ---------------------------------------------------------------- lists

void RscManager::RscChanged(bool isPlayer, bool playEffect) {
    (isPlayer ? onRscChangedE : onAiRscChangedE)(Of(isPlayer).held, playEffect);
}

bool RscManager::Fits(const Amounts& list) const {
    // The player's list stands for both sides, since `opponent` starts as a copy of that account.
    if (list.size() == player.held.size()) return true;
    engine::Log::Error("resource list count doesn't match! ");
    return false;
}

const RscManager::Amounts& RscManager::OnlyHammers(int hammers) {
    // Only the first entry is written here, so the others stay 0 from `OnCreate`. The next call
    // overwrites the list, so use the result at once.
    onlyHammers.front() = static_cast<float>(hammers);
    return onlyHammers;
}

void RscManager::MatchRscList(Amounts& list, float fillValue) { list.resize(Rsc_DB::GetCount(), fillValue); }

void RscManager::ApplyModifier(Amounts& list, const Amounts& added) {
    if (list.size() == added.size()) std::ranges::transform(list, added, list.begin(), std::plus());
}

void RscManager::ApplyMultiplier(Amounts& list, const Amounts& factors) {
    if (list.size() == factors.size()) std::ranges::transform(list, factors, list.begin(), std::multiplies());
}

void RscManager::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("sellValueMultiplier", sellValueMultiplier)("carryOver", carryOver)("regenerateRsc", regenerateRsc);
    f("regenModList", regenModList)("regenMulList", regenMulList);
}

} // namespace TDCore
