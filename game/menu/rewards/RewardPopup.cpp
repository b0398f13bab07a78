/*
 * Shows what the player has received or upgraded. Rewards and upgraded cards that arrive within
 * one frame are merged and open as one popup when the frame ends, while a single tower upgrade or
 * experience level opens at once. Both ways go through Begin, which resets the window and lays it
 * out for a number of tiles; AddTile then has to be called that many times. The callbacks given
 * with the contents are collected and run after the window has closed.
 */
#include "game/menu/rewards/RewardPopup.h"

#include "engine/core/Log.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/persistence/Saturating.h"
#include "game/economy/Rewards.h"
#include "game/device/AudioManager.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/menu/shell/StandardUIController.h"
#include "game/ui/effects/Celebration.h"
#include "game/menu/rewards/RewardPopupPlayerCard.h"
#include "game/menu/rewards/SimpleRewardPrefab.h"
#include "game/ui/effects/PopIn.h"

#include <algorithm>

static const engine::Registered<RewardPopup> registeredRewardPopup;

namespace {

constexpr const char* upgradeSound = "Chest_DuplicateCardUpgradeAvailable";
constexpr int rowsWithoutScrolling = 3;

/// The fewer, the larger.
struct Arrangement {
    int columns;
    glm::vec2 cell;
};
Arrangement ArrangementOf(int tileCount) {
    if (tileCount <= 2) return {2, {340, 450}};
    if (tileCount <= 6) return {3, {260, 360}};
    return {4, {200, 300}};
}

void AddOnce(std::vector<int>& ids, const std::vector<int>& more) {
    for (const int id : more)
        if (std::ranges::count(ids, id) == 0) ids.push_back(id);
}

std::vector<RewardLine> AllButCards(const RewardContents& reward) {
    std::vector<RewardLine> lines;
    for (const int id : reward.emotes) lines.push_back({.rewardType = "Emote", .rewardId = std::to_string(id)});
    for (const int id : reward.avatars) lines.push_back({.rewardType = "Avatar", .rewardId = std::to_string(id)});
    if (reward.coins > 0) lines.push_back({.rewardType = "Coins", .amount = reward.coins});
    if (reward.gems > 0) lines.push_back({.rewardType = "Gems", .amount = reward.gems});
    if (reward.eventTickets > 0) lines.push_back({.rewardType = "EventTicket", .amount = reward.eventTickets});
    return lines;
}

LocText Level(int level) { return {"txtLevel", {std::to_string(level)}}; }

} // namespace

void RewardPopup::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f("titleText", titleText)("titleImage", titleImage)("additionalInfoText", additionalInfoText);
    f("list", list)("tiles", tiles)("playerCard", playerCard)("rewardTile", rewardTile);
    f("change", change)("fromText", fromText)("toText", toText)("experienceIcon", experienceIcon);
    f("okayButton", okayButton)("celebration", celebration)("delayScaleMultiplier", delayScaleMultiplier);
}

// ---------------------------------------------------------------- what comes in a frame

void RewardPopup::SetRewardPopupContents(RewardContents reward) {
    isOfUpgrades = false;
    Collect(std::move(reward));
}

void RewardPopup::SetUpgradedAllPopupContents(RewardContents upgraded) {
    // Once a batch holds an ordinary reward, the popup is one of rewards, whichever came first:
    // upgrades set the flag only when they open the batch, and SetRewardPopupContents clears it
    // every time.
    if (!waiting) isOfUpgrades = true;
    Collect(std::move(upgraded));
}

void RewardPopup::Collect(RewardContents reward) {
    // The first reward of the batch provides the title and text and starts the only routine; the
    // titles of later ones are dropped.
    if (!waiting) {
        waiting = {.title = reward.title, .additionalText = reward.additionalText};
        StandardUIController::Instance()->StartRoutine(ShowWaiting()); // this window is still switched off
    }
    for (const auto& [card, count] : reward.cards) {
        const auto known = std::ranges::find(waiting->cards, card, &RewardContents::Cards::value_type::first);
        // The same card in two rewards becomes one tile: 3 and 5 copies are shown as 8.
        if (known != waiting->cards.end()) known->second = SaturatingSum(known->second, count);
        else waiting->cards.emplace_back(card, count);
    }
    waiting->coins = SaturatingSum(waiting->coins, reward.coins);
    waiting->gems = SaturatingSum(waiting->gems, reward.gems);
    waiting->eventTickets = SaturatingSum(waiting->eventTickets, reward.eventTickets);
    AddOnce(waiting->emotes, reward.emotes);
    AddOnce(waiting->avatars, reward.avatars);
    followUps.push_back(std::move(reward.onOk));
}

engine::Routine RewardPopup::ShowWaiting() {
    co_await engine::EndOfFrame();
    // Taking the batch out empties waiting, so a reward that arrives from now on starts a new
    // batch.
    RewardContents reward = *std::exchange(waiting, {});
    // Rarest first; equal rarities keep their order of arrival. The celebration below relies on
    // this when it takes its rarity from the first card.
    std::ranges::stable_sort(reward.cards, std::greater(),
                             [](const auto& each) { return RarityInfo::Of(each.first->rarity).Order(); });
    const std::vector<RewardLine> others = AllButCards(reward);

    if (reward.title.IsEmpty()) reward.title = isOfUpgrades ? "txtDefaultUpgradeTitle" : "txtDefaultRewardTitle";
    Begin(reward.title, isOfUpgrades ? "UI/ribbon_green" : "UI/ribbon",
          static_cast<int>(reward.cards.size() + others.size()), reward.additionalText);
    for (const auto& [card, count] : reward.cards) {
        auto& tile = *AddTile(playerCard).GetComponent<RewardPopupPlayerCard>();
        isOfUpgrades ? tile.SetUpgradedCard(*card, count) : tile.SetPlayerCard(*card, count);
    }
    for (const RewardLine& line : others)
        AddTile(rewardTile).GetComponent<SimpleRewardPrefab>()->SetRewardDisplay(line);

    if (isOfUpgrades || reward.cards.empty()) {
        AudioManager::PlaySFX(isOfUpgrades ? upgradeSound : "UI_Reward");
        celebration->Play();
    } else {
        celebration->Play(RarityInfo::Of(reward.cards.front().first->rarity));
    }
}

// ---------------------------------------------------------------- one step up

void RewardPopup::SetUpgradePopupContents(const PlayerInfoStatic& card, int fromLevel, int toLevel,
                                          std::function<void()> onOk) {
    followUps.push_back(std::move(onOk));
    Begin("txtTowerLevelUp", "UI/ribbon_green", 1);
    AddTile(playerCard).GetComponent<RewardPopupPlayerCard>()->SetPlayerCard(card, 0);
    ShowChange(Level(fromLevel), Level(toLevel));
}

void RewardPopup::SetExperienceLevelUpPopupContents(int fromLevel, int toLevel, int fromMultiplier, int toMultiplier,
                                                    std::function<void()> onOk) {
    followUps.push_back(std::move(onOk));
    // With no tiles the list is hidden, and the change of level stands alone.
    Begin("txtExperienceLevelUp", "UI/ribbon_blue", 0,
          {"txtDefenseMultiplier", {std::to_string(fromMultiplier), std::to_string(toMultiplier)}});
    experienceIcon->SetActive(true);
    ShowChange(Level(fromLevel), Level(toLevel));
}

void RewardPopup::ShowChange(const LocText& from, const LocText& to) {
    change->SetActive(true);
    fromText->Show(from);
    toText->Show(to);
    AudioManager::PlaySFX(upgradeSound);
    celebration->Play();
    // Has to come after Begin, which switches the button on. The player gets it back a moment
    // later.
    okayButton->object->SetActive(false);
    holdingBack = CallLaterInRealTime(1, [this] { okayButton->object->SetActive(true); });
}

// ---------------------------------------------------------------- the window

void RewardPopup::Begin(const LocText& title, const char* ribbon, int tileCount, const LocText& additionalText) {
    titleText->Show(title);
    titleImage->SetPicture(ribbon);
    additionalInfoText->object->SetActive(!additionalText.IsEmpty());
    additionalInfoText->Show(additionalText);
    change->SetActive(false);
    experienceIcon->SetActive(false);
    // A delay left from the previous popup would otherwise bring the button back too early in this
    // one.
    holdingBack.Stop();
    okayButton->object->SetActive(false); // it counts its delay from when it appears
    okayButton->object->SetActive(true);

    while (!tiles->object->Children().empty()) engine::Destroy(tiles->object->Child(0));
    tilesToShow = tileCount;
    const auto [columns, cell] = ArrangementOf(tileCount);
    tiles->columns = columns;
    tiles->cellSize = cell;
    tiles->Rearrange();
    // Rounds up: 7 tiles in 4 columns take 2 rows. 13 tiles take 4, which is over the limit, so
    // the list shows 3.4 rows and scrolls.
    const int rows = (tileCount + columns - 1) / columns;
    const bool scrolls = rows > rowsWithoutScrolling;
    const float rowsShown = scrolls ? rowsWithoutScrolling + 0.4f : static_cast<float>(rows); // the next one peeps in
    list->object->SetActive(tileCount > 0);
    // There is one gap fewer than there are rows, so one spacing is taken off again: 2 rows of 360
    // with a spacing of 20 need 2 * 380 - 20 = 740, plus the padding.
    list->SetSize(1, rowsShown * (cell.y + tiles->spacing.y) - tiles->spacing.y + tiles->padding.Sum(1));
    list->GetComponent<engine::ScrollView>()->SetEnabled(scrolls);
    engine::RectTransform::Of(*tiles->object).SetAnchoredPosition({0, 0});

    BringToFront();
    // A closed window only has to be activated. One that is still open is set back to startScale
    // and plays its opening again for the new contents.
    if (!object->IsActive()) return object->SetActive(true);
    windowRect->transform.SetLocalScale(startScale);
    OpenAnimation();
}

engine::SceneObject& RewardPopup::AddTile(const engine::TemplateName& layout) {
    const auto before = static_cast<float>(tiles->object->Children().size());
    // Created inactive so that the delay is set before the tile is switched on.
    engine::SceneObject& tile = *engine::InstantiateInactive(*layout, tiles->object);
    // Tiles appear one after another: the first at 0, the second at 0.5 and the third at 1.5 times
    // the multiplier. A single tile waits for the full multiplier.
    tile.GetOrAddComponent<PopIn>()->delay =
        delayScaleMultiplier * (tilesToShow > 1 ? std::max(0.0f, before - 0.5f) : 1);
    tile.SetActive(true);
    return tile;
}

void RewardPopup::FinishClose() {
    // Callbacks wait for the next close if a new batch is due. Otherwise the list is emptied
    // before the first of them runs, so one that opens another popup adds its callback to a fresh
    // list and not to the one being walked.
    const auto due = waiting ? decltype(followUps)() : std::exchange(followUps, {}); // else it is about to open again
    NbWindow::FinishClose();
    for (const auto& followUp : due) {
        // Each callback has its own try block, so one that throws doesn't stop those after it.
        try {
            if (followUp) followUp();
        } catch (...) {
            engine::Log::CurrentException("What follows a reward");
        }
    }
}
