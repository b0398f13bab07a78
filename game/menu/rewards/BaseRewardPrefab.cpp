/*
 * Shows one reward as a tile and handles the tap that claims it. Filling the tile hides its parts,
 * turns on those that suit the kind of reward and records its type, on which the icon beside the
 * amount, the sound and the reaction to a tap depend. A tap passes the connection check and a
 * check before claiming, then makes the request; only a request that succeeds can mark the tile as
 * claimed. A tile can be filled again, even during its own claim.
 */
#include "game/menu/rewards/BaseRewardPrefab.h"

#include "engine/ui/Image.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/SmallCard.h"
#include "game/core/NbGameManager.h"
#include "game/economy/Rewards.h"
#include "game/progression/chests/Chests.h"
#include "game/ui/elements/RandomCardIcon.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/kit/ClaimMarks.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/effects/Pulse.h"

#include <algorithm>
#include <charconv>
#include <fmt/core.h>

namespace {

struct Currency {
    std::string_view name; ///< In catalogs.
    RewardType type;
    const char *picture, *icon;
};
// One type may have several names. Looking up the icon by type finds the first match, so rows of
// the same type need the same icon.
constexpr Currency currencies[] = {{"Gems", RewardType::Gem, "Icons/gem", "<sprite=0>"},
                                   {"Gem", RewardType::Gem, "Icons/gem", "<sprite=0>"},
                                   {"Coins", RewardType::Gold, "Icons/coin", "<sprite=1>"},
                                   {"Gold", RewardType::Gold, "Icons/coin", "<sprite=1>"},
                                   {"EventTicket", RewardType::EventTicket, "Icons/ticket", "<sprite=12>"}};

/// By the order of the rarities.
constexpr RewardType cardTypes[] = {RewardType::CommonCard, RewardType::RareCard, RewardType::EpicCard,
                                    RewardType::LegendaryCard};

// The whole text must be a number that fits an int: "12" gives 12, while "12a", an empty text and
// "99999999999" give nothing.
std::optional<int> Number(const std::string& text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

} // namespace

void BaseRewardPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("showChestName", showChestName)("showEmoteName", showEmoteName)("showAvatarName", showAvatarName);
}

/// A tile may be filled before it is first shown, so this doesn't wait for `OnCreate`.
void BaseRewardPrefab::FindParts() {
    // The button also tells that the parts have been found. Without this return each refill would
    // subscribe again, and one tap would run the handler several times.
    if (requestRewardButton) return;
    requestRewardButton = GetComponent<NbButton>();
    requestRewardButton->onClick.Subscribe(this, &BaseRewardPrefab::RedeemButtonClick);
    picture = object->Find("Picture")->GetComponent<engine::Image>();
    cardPrefab = object->GetComponentInChildren<SmallCard>(true);
    randomCardIcon = object->GetComponentInChildren<RandomCardIcon>(true);
    rewardName = object->Find("Name")->GetComponent<LocalizedTMPro>();
    marks = GetComponent<ClaimMarks>();
}

bool BaseRewardPrefab::IsCardReward() const { return std::ranges::count(cardTypes, rewardType) > 0; }

// ---------------------------------------------------------------- what it shows

void BaseRewardPrefab::SetRewardDisplay(const RewardLine& reward, bool received, bool receivable, int index,
                                        bool showState) {
    canReceive = receivable;
    wasReceived = received;
    rewardIndex = index;
    // Clears the chest of an earlier filling, or a tap could ask for the details of a chest that
    // the tile no longer shows.
    chestInfo = nullptr;
    HideRewardVisuals();

    const std::string& kind = reward.rewardType;
    if (const auto currency = std::ranges::find(currencies, kind, &Currency::name); currency != std::end(currencies)) {
        rewardType = currency->type;
        ShowPicture(currency->picture);
        SetCurrencyDisplay(reward.amount);
    } else if (kind == "Card") {
        // ShowCard sets rewardType, by which SetCurrencyDisplay picks the icon, so it has to come
        // first.
        ShowCard(reward.rewardId);
        SetCurrencyDisplay(reward.amount);
    } else if (kind == "Emote") {
        rewardType = RewardType::Emote;
        // An id that isn't a number leaves the picture hidden; "7" gives Icons/Emotes/emote_7.
        if (Number(reward.rewardId)) ShowPicture("Icons/Emotes/emote_" + reward.rewardId);
        ShowName("txtEmote", showEmoteName);
    } else if (kind == "Avatar") {
        rewardType = RewardType::Avatar;
        if (Number(reward.rewardId)) ShowPicture("Icons/Avatars/avatar_" + reward.rewardId);
        ShowName("txtAvatar", showAvatarName);
    } else if (const auto chestType = Chests::ParseChestType(reward.rewardId); kind == "Chest" && chestType) {
        rewardType = RewardType::Chest;
        chestInfo = Chests::GetChestInfo(*chestType, reward.rewardArena);
        SetChestDisplay(*chestType);
    }
    if (showState) ShowState();
}

void BaseRewardPrefab::HideRewardVisuals() {
    FindParts();
    for (engine::SceneObject* part : {picture->object, cardPrefab->object, randomCardIcon->object, rewardName->object})
        part->SetActive(false);
}

void BaseRewardPrefab::ShowPicture(const std::string& name) {
    picture->object->SetActive(true);
    picture->SetPicture(name);
}

void BaseRewardPrefab::ShowCard(const std::string& idOrRarity) {
    // The text is either a card's id or a rarity. A rarity isn't a number, so the search runs with
    // -1 and is expected to find no card; the tile then shows the random card icon for that
    // rarity.
    const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(Number(idOrRarity).value_or(-1));
    const RarityInfo& rarity = RarityInfo::Of(card != nullptr ? card->rarity : idOrRarity);
    rewardType = cardTypes[rarity.Order()];
    cardPrefab->object->SetActive(card != nullptr);
    randomCardIcon->object->SetActive(card == nullptr);
    if (card != nullptr) cardPrefab->Show(*card);
    else randomCardIcon->SetCardRarity(rarity.word);
}

void BaseRewardPrefab::ShowName(const LocText& name, bool isShown) {
    rewardName->object->SetActive(isShown);
    rewardName->Show(name);
}

void BaseRewardPrefab::SetCurrencyDisplay(int amount) {
    // The card types and RarityInfo::all have to share one order: EpicCard is at index 2, so it
    // takes the icon at index 2. Any other type must be in the currency table, as the result of
    // that search is used unchecked.
    const char* icon = IsCardReward() ? RarityInfo::all[std::ranges::find(cardTypes, rewardType) - cardTypes].icon
                                      : std::ranges::find(currencies, rewardType, &Currency::type)->icon;
    ShowName(LocText::Final(fmt::format("{} {}", amount, icon)), true);
}

void BaseRewardPrefab::SetChestDisplay(Chests::ChestType chestType) {
    ShowPicture(Chests::GetChestSprite(chestType));
    ShowName(LocText::Final(Chests::GetChestNameFromType(chestType)), showChestName);
}

void BaseRewardPrefab::ShowState() {
    using enum ClaimState;
    // The first condition that holds decides: a received reward counts as Claimed even if it is
    // still receivable, and a lock outranks both.
    const ClaimState state = IsLocked()    ? Locked
                             : wasReceived ? Claimed
                             : canReceive  ? Claimable
                             : isNext      ? Next
                                           : Ahead;
    marks->Show(state);

    using Sound = AudioManager::AudioTypeEnum;
    const bool isMoney = rewardType == RewardType::Gold || rewardType == RewardType::Gem;
    const Sound receive = isMoney ? Sound::ReceiveCurrency : Sound::ReceiveChest;
    requestRewardButton->buttonAudioOnClick = state == Claimable ? receive : Sound::Basic;
}

// ---------------------------------------------------------------- the tap

void BaseRewardPrefab::RedeemButtonClick() {
    if (!NbGameManager::ConnectionCheck()) return;
    if (!canReceive && rewardType == RewardType::Emote) picture->GetComponent<Pulse>()->Play();
    if (!canReceive && !wasReceived && chestInfo != nullptr) OnChestInfoWanted(*chestInfo, *object);
    // A refusal ends the tap without a toast from here, but the emote's pulse and the request for
    // chest details have already happened by then.
    if (!BeforeReceiveCheck()) return;
    if (canReceive && !wasReceived) RequestReward();
    else ToasterManager::Toast(wasReceived ? AlreadyReceived() : CannotReceive());
}

void BaseRewardPrefab::RequestReward() {
    // Kept because the handler can refill the tile: if index 4 was claimed and the tile now holds
    // 5, the new reward must not be marked as claimed.
    const int claimed = rewardIndex;
    if (!RewardRequestHandler()) return;
    // The claim may have made the screen destroy this tile, or fill it with the next reward.
    if (marks && rewardIndex == claimed) {
        wasReceived = true;
        marks->Show(ClaimState::Claimed);
    }
    OnClaimed();
}
