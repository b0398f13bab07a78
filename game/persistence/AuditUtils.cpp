#include "game/persistence/AuditUtils.h"

#include "engine/core/Log.h"
#include "game/core/diagnostics/SessionInfo.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/AuditFields.h"

#include <deque>

namespace {

constexpr std::size_t trackedCount = 30;
constexpr int maxLoweredCards = 2; // an upgrade uses copies of one card, an exchange those of two

constexpr const char* operationNames[] = {"Delete",        "Reload",        "AddCard",          "RemCard",
                                          "UnlockCard",    "UpgradeCard",   "AddTutorialCards", "BatchUpgradeCards",
                                          "LoadFromLocal", "LoadFromCloud", "BulkCardGrant"};

std::deque<std::string> history;
std::vector<std::string> failures; ///< Why the last check failed.

void CheckCopies(const AuditFields& record, const std::vector<AuditedCard>& cards) {
    if (std::exchange(AuditUtils::expectingMultiCardChange, false)) return;
    int lowered = 0;
    for (std::size_t id = 0; id < record.previousCardCounts.size(); ++id) {
        const int copies = id < cards.size() ? cards[id].copies : 0;
        if (copies < record.previousCardCounts[id]) ++lowered;
    }
    if (lowered > maxLoweredCards) failures.emplace_back("More than 2 cards with lowered counts.");
}

void CheckUnlocked(const AuditFields& record, const std::vector<AuditedCard>& cards) {
    for (const int id : record.previouslyUnlockedCards) {
        if (id < std::ssize(cards) && cards.at(id).unlocked) continue;
        failures.emplace_back(fmt::format("No longer unlocked: {}", id));
        return;
    }
}

void CheckLevels(const AuditFields& record, const std::vector<AuditedCard>& cards) {
    for (std::size_t id = 0; id < record.previousCardLevels.size(); ++id) {
        const int before = record.previousCardLevels[id], now = id < cards.size() ? cards[id].level : 0;
        if (now >= before) continue;
        failures.emplace_back(fmt::format("Level decreased: {} to {} from {}", id, now, before));
        return;
    }
}

} // namespace

void AuditUtils::TrackInvOp(InvOp operation, const std::string& extraInfo) {
    history.push_back(fmt::format("{} {}", operationNames[static_cast<std::size_t>(operation)], extraInfo));
    if (history.size() > trackedCount) history.pop_front();
}

bool AuditUtils::CheckInventoryIntegrity(const std::vector<AuditedCard>& cards, bool isAccountDeletion) {
    if (isAccountDeletion || !UserData::Available()) return true;
    failures.clear();
    const AuditFields& record = UserData::Instance()->userDataInfo.audit;
    CheckCopies(record, cards);
    CheckUnlocked(record, cards);
    CheckLevels(record, cards);
    return failures.empty();
}

void AuditUtils::UpdateInvIntegrityParams(const std::vector<AuditedCard>& cards) {
    if (!UserData::Available()) return;
    AuditFields& record = UserData::Instance()->userDataInfo.audit;
    record.previousCardCounts.clear();
    record.previousCardLevels.clear();
    record.previouslyUnlockedCards.clear();
    for (int id = 0; id < std::ssize(cards); ++id) {
        record.previousCardCounts.push_back(cards[id].copies);
        record.previousCardLevels.push_back(cards[id].level);
        if (cards[id].unlocked) record.previouslyUnlockedCards.push_back(id);
    }
}

std::vector<AuditedCard> AuditUtils::Remembered() {
    if (!UserData::Available()) return {};
    const AuditFields& record = UserData::Instance()->userDataInfo.audit;
    std::vector<AuditedCard> cards;
    for (std::size_t id = 0; id < std::min(record.previousCardCounts.size(), record.previousCardLevels.size()); ++id)
        cards.push_back({record.previousCardCounts[id], record.previousCardLevels[id]});
    for (const int id : record.previouslyUnlockedCards)
        if (id >= 0 && id < std::ssize(cards)) cards[id].unlocked = true;
    return cards;
}

std::string AuditUtils::GenerateInventoryReport() {
    std::string report;
    for (const std::string& failure : failures) report += failure + "\n";
    report += "History: \n";
    for (const std::string& operation : history) report += "-> " + operation + "\n";
    SessionInfo::Set("lastInventoryReport", report);
    NbPrefs::SetString("lastInventoryReport", report);
    engine::Log::Error("INVERR REPORT - {}", report);
    return report;
}
