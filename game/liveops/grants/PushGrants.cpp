#include "game/liveops/grants/PushGrants.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/analytics/ProgressReports.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/settings/Deployment.h"
#include "game/core/utilities/Saturating.h"
#include "game/economy/Rewards.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "game/persistence/transfer/SavedProgress.h"

#include <algorithm>
#include <limits>

namespace {

using Message = services::PushMessages::Message;

/// Returns the positive number for a key, or 0 if there is none.
std::int32_t Amount(const Message& message, const char* key) {
    const auto found = message.data.find(key);
    if (found == message.data.end()) return 0;
    try {
        return static_cast<std::int32_t>(std::clamp<std::int64_t>(engine::text::ParseInt(found->second), 0,
                                                                  std::numeric_limits<std::int32_t>::max()));
    } catch (const std::invalid_argument& error) {
        engine::Log::Warning("A push message has no number for {}: {}", key, error.what());
        return 0;
    }
}

/// Returns whether the saves aren't loaded yet, so that goods have to wait in the device's own prefs. Pass this as
/// `forcePlayerPrefs`. Otherwise, `NbPrefs` wouldn't use the saves for these keys until the next start.
bool IsEarly() { return SaveFileManager::LoadedStatus() != LoadStatus::Loaded; }

void AddTo(const char* key, std::int32_t amount) {
    NbPrefs::SetInt(key, SaturatingSum(NbPrefs::GetInt(key, 0, IsEarly()), amount), IsEarly());
}

/// Removes the value from the device and returns it.
std::int32_t TakeFromDevice(const char* key, std::int32_t byDefault) {
    const std::int32_t value = NbPrefs::GetInt(key, byDefault, true);
    NbPrefs::DeleteKey(key, true);
    return value;
}

/// Adds goods that arrived before the saves were loaded, in this run or an earlier one, to those in the saves.
void GatherEarlyGoods() {
    using namespace PushGrants;
    if (IsEarly()) return;
    for (const char* key : {coinsKey, gemsKey}) AddTo(key, TakeFromDevice(key, 0));

    const std::int32_t card = TakeFromDevice(cardKey, -1), copies = TakeFromDevice(copiesKey, -1);
    const std::int32_t waitingCard = NbPrefs::GetInt(cardKey, -1), waitingCopies = NbPrefs::GetInt(copiesKey, -1);
    if (card < 0) return;
    const bool mustWait = waitingCard >= 0 && waitingCard != card; // the saves have room for only one card
    NbPrefs::SetInt(cardKey, card, mustWait);
    NbPrefs::SetInt(copiesKey, waitingCard == card ? SaturatingSum(waitingCopies, copies) : copies, mustWait);
}

/// Returns whether the card can be added. Only one card can wait, but one that can never be collected doesn't count.
bool HasRoomFor(std::int32_t card) {
    using namespace PushGrants;
    const std::int32_t waiting = NbPrefs::GetInt(cardKey, -1, IsEarly());
    return card < 1 || waiting < 0 || waiting == card || NbPrefs::GetInt(copiesKey, -1, IsEarly()) < 1 ||
           (Inventory::Available() && Inventory::Instance()->GetPlayerInfoStatic(waiting) == nullptr);
}

/// Messages that grant another card than the waiting one. The backend keeps them and sends them again at each start.
std::vector<Message> postponed;
const engine::PermanentSubscription areOfOnePlayer(SavedProgress::OnReplaced, [] { postponed.clear(); });

/// Marks the message as granted, in the same commit as the goods. Returns false if it already was.
bool MarkAsPaid(const std::string& number) {
    constexpr const char* key = "paidPushGrants";
    constexpr std::size_t longestList = 8000; // characters, enough for all messages of an inbox
    if (number.empty()) return true;
    const std::string paid = NbPrefs::GetString(key), mark = '<' + number + '>';
    if (paid.find(mark) != paid.npos) return false;
    NbPrefs::SetString(key, (mark + paid).substr(0, longestList));
    return true;
}

void PutAside(const Message& message) {
    using namespace PushGrants;
    if (const auto coins = Amount(message, "coins"); coins > 0) AddTo(coinsKey, coins);
    if (const auto gems = Amount(message, "gems"); gems > 0) AddTo(gemsKey, gems);
    const auto card = Amount(message, "cardID"), copies = Amount(message, "cardIDPayout");
    const bool isMoreOfIt =
        card == NbPrefs::GetInt(cardKey, -1, IsEarly()) && NbPrefs::GetInt(copiesKey, -1, IsEarly()) > 0;
    if (card > 0) NbPrefs::SetInt(cardKey, card, IsEarly());
    if (copies > 0 && isMoreOfIt) AddTo(copiesKey, copies);
    else if (copies > 0) NbPrefs::SetInt(copiesKey, copies, IsEarly());
    if (const auto noAds = message.data.find("noads"); noAds != message.data.end() && noAds->second == "true") {
        NbPrefs::SetString("noads", "true");
        NbGameManager::showAds = false;
    }
}

/// Makes the progress count as not uploaded. Granted messages are deleted, and the goods aren't in the record yet, so a
/// newer copy from another device could otherwise replace them without a question.
void NoteAsNotUploaded() {
    if (AccountPrefs::SaveFingerprint.Get().empty()) return;
    AccountPrefs::SaveFingerprint.Set("");
    FileSave::RequestUploadOfAll();
}

/// Offers the waiting goods in the menu, once the first two tutorials are complete.
void OfferAtMenuStart() {
    using namespace PlayerPrefsHandler;
    if (TutorialOneComplete.Get() == 1 && TutorialTwoComplete.Get() == 1 && StartupCheck::MayShowWindows())
        PushGrants::VerifyAndGiveGrant();
}

const engine::PermanentSubscription takesGrants(services::PushMessages::Instance().onMessage, &PushGrants::Take);

const StartupCheck pushGrantCheck{StartupCheck::Step::PushGrant, &OfferAtMenuStart};

} // namespace

Goods PushGrants::Waiting() {
    GatherEarlyGoods();
    Goods goods{RewardLine::Coins(NbPrefs::GetInt(coinsKey)), RewardLine::Gems(NbPrefs::GetInt(gemsKey))};
    if (const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(NbPrefs::GetInt(cardKey, -1)))
        goods.push_back(RewardLine::Card(card->id, NbPrefs::GetInt(copiesKey, -1)));
    std::erase_if(goods, [](const RewardLine& line) { return line.amount < 1; });
    return goods;
}

void PushGrants::Collect() {
    const Goods goods = Waiting();
    if (!Rewards::GrantSilently(goods)) return;
    NbPrefs::SetInt(coinsKey, 0);
    NbPrefs::SetInt(gemsKey, 0);
    NbPrefs::SetInt(cardKey, -1);
    NbPrefs::SetInt(copiesKey, -1);
    const RewardLine* card = goods.Find("Card");
    Report::PushGrantCollected(goods.Coins(), goods.Gems(), card != nullptr ? card->Id() : -1);
    for (const Message& message : std::exchange(postponed, {})) Take(message);
}

void PushGrants::Take(const Message& message) {
    const std::string backend = Deployment::Text("push/backendChannel");
    if (backend.empty() || message.from != backend) {
        if (!message.data.empty())
            engine::Log::Warning("Ignored a grant in a push message that isn't from the backend.");
        return;
    }
    GatherEarlyGoods();
    if (!HasRoomFor(Amount(message, "cardID"))) return postponed.push_back(message);
    if (MarkAsPaid(message.number)) {
        if (!message.title.empty()) OnAnnouncement(message.title);
        PutAside(message);
        if (!message.data.empty()) NoteAsNotUploaded();
    }
    // The backend keeps the message until the goods are saved on this disk.
    if (!message.number.empty() && PendingSaves::Finish()) services::PushMessages::Instance().Acknowledge(message);
    VerifyAndGiveGrant();
}

void PushGrants::VerifyAndGiveGrant() {
    if (!UserData::Available()) return;
    if (const Goods goods = Waiting(); !goods.empty()) OnGoodsWaiting(goods);
}
