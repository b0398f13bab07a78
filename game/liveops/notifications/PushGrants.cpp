/*
 * Turns push messages from the backend's channel into goods stored in the prefs, then offers them
 * in a menu popup. Take checks the sender, writes the amounts and calls VerifyAndGiveGrant, which
 * changes nothing unless the menu is active and the player's record exists. The popup and its
 * collect button don't pass goods to each other; both read the prefs anew. Collect pays out,
 * resets the prefs and reports the grant.
 */
#include "game/liveops/notifications/PushGrants.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "game/liveops/EventNames.h"
#include "game/liveops/PlayerStat.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/framework/Ticker.h"
#include "game/ui/localization/LocText.h"
#include "game/ui/menu/StandardUIController.h"

#include <algorithm>
#include <limits>

namespace {

using Message = services::PushMessages::Message;

/// The positive number under a key; 0 when there is none.
std::int32_t Amount(const Message& message, const char* key) {
    const auto found = message.data.find(key);
    if (found == message.data.end()) return 0;
    try {
        // Clamping happens in 64 bits before the cast, so "-5" gives 0 and "3000000000" gives
        // 2147483647 instead of a wrapped number.
        return static_cast<std::int32_t>(std::clamp<std::int64_t>(engine::text::ParseInt(found->second), 0,
                                                                  std::numeric_limits<std::int32_t>::max()));
    } catch (const std::invalid_argument& error) {
        engine::Log::Warning("A push message has no number for {}: {}", key, error.what());
        return 0;
    }
}

void AddTo(const char* key, std::int32_t amount) {
    // Adds in 64 bits so that the sum can't overflow: 2147483000 + 1000 is 2147484000, which is
    // stored as 2147483647.
    const std::int64_t sum = static_cast<std::int64_t>(NbPrefs::GetInt(key)) + amount;
    NbPrefs::SetInt(key,
                    static_cast<std::int32_t>(std::min<std::int64_t>(sum, std::numeric_limits<std::int32_t>::max())));
}

/// What no menu has handed over yet.
struct Waiting {
    // These initializers read the prefs whenever a Waiting is constructed, so each object is a
    // snapshot of that moment.
    int coins = NbPrefs::GetInt(PushGrants::coinsKey), gems = NbPrefs::GetInt(PushGrants::gemsKey);
    const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(NbPrefs::GetInt(PushGrants::cardKey, -1));
    int copies = NbPrefs::GetInt(PushGrants::copiesKey, -1);

    bool IsEmpty() const { return coins < 1 && gems < 1 && card == nullptr; }
};

void Collect() {
    const Waiting goods; // more may have come while the popup was open
    UserData& player = *UserData::Instance;
    player.AddFreemiumCurrency(goods.coins);
    player.AddPremiumCurrency(goods.gems);
    if (goods.card != nullptr) Inventory::Instance()->AddCards(*goods.card, goods.copies);
    // Cleared after the payout, so that the same goods aren't offered and paid again.
    NbPrefs::SetInt(PushGrants::coinsKey, 0);
    NbPrefs::SetInt(PushGrants::gemsKey, 0);
    NbPrefs::SetInt(PushGrants::cardKey, -1);
    NbPrefs::SetInt(PushGrants::copiesKey, -1);

    PlayerStat stat;
    stat.counter = StatConsts::counterGrant;
    stat.type = "push_notification";
    // For example, 500 coins and 20 gems are reported as "500_20_0". The card's id goes into
    // endState, or -1 without a card.
    stat.gameMode = fmt::format("{}_{}_0", goods.coins, goods.gems);
    stat.endState = std::to_string(goods.card != nullptr ? goods.card->id : -1);
    stat.SendEvent(StatConsts::search);
}

} // namespace

void PushGrants::Take(const Message& message) {
    const std::string backend = Deployment::Text("push/backendChannel");
    // An empty setting turns all grants off; without that test, a message with an empty sender
    // would match it. The warning is kept for messages that carry data.
    if (backend.empty() || message.from != backend) {
        if (!message.data.empty()) engine::Log::Warning("A push message from elsewhere wanted to grant something.");
        return;
    }
    if (!message.title.empty()) Ticker::Show(LocText::Final(message.title), 5);
    // Amount gives 0 for a missing or negative number, so a message leaves the goods it doesn't
    // name untouched and can't lower a waiting amount.
    if (const auto coins = Amount(message, "coins"); coins > 0) AddTo(coinsKey, coins);
    if (const auto gems = Amount(message, "gems"); gems > 0) AddTo(gemsKey, gems);
    if (const auto card = Amount(message, "cardID"); card > 0) NbPrefs::SetInt(cardKey, card);
    if (const auto copies = Amount(message, "cardIDPayout"); copies > 0) NbPrefs::SetInt(copiesKey, copies);
    // Takes effect at once, without a popup to collect it. The text must be exactly "true".
    if (const auto noAds = message.data.find("noads"); noAds != message.data.end() && noAds->second == "true") {
        NbPrefs::SetString("noads", "true");
        NbGameManager::showAds = false;
    }
    VerifyAndGiveGrant();
}

void PushGrants::VerifyAndGiveGrant() {
    if (!StandardUIController::MainMenuActive() || !UserData::Instance) return;
    const Waiting goods;
    if (goods.IsEmpty()) return;
    PopupContent content{
        .title = "txtCongratulations", .okText = "txtCollect", .onOk = &Collect, .callCancelOnTapOff = false};
    const auto show = [&](const std::string& text, const engine::Picture& icon) {
        content.messages.push_back({LocText::Final(text), icon});
    };
    if (goods.coins > 0) show(std::to_string(goods.coins), engine::Picture("Icons/coin"));
    if (goods.gems > 0) show(std::to_string(goods.gems), engine::Picture("Icons/gem"));
    if (goods.card != nullptr)
        show(fmt::format("{} x{}", goods.card->Name(), goods.copies),
             engine::Picture(PlayerPrefab::GetPathToPlayerSprite(*goods.card)));
    StandardUIController::ShowGenericPopup(std::move(content));
}
