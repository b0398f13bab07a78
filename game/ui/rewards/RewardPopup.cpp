#include "game/ui/rewards/RewardPopup.h"

#include "engine/core/Log.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/device/AudioManager.h"
#include "game/economy/Rewards.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/ui/effects/Celebration.h"
#include "game/ui/effects/PopIn.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/rewards/RewardPopupPlayerCard.h"
#include "game/ui/rewards/SimpleRewardPrefab.h"
#include "game/ui/shell/StandardUIController.h"

#include <algorithm>

static const engine::Registered<RewardPopup> registeredRewardPopup;

namespace {

constexpr const char* upgradeSound = "Chest_DuplicateCardUpgradeAvailable";
constexpr int rowsWithoutScrolling = 3;

/// How the tiles are arranged. The fewer there are, the larger they are.
struct Arrangement {
    int columns;
    glm::vec2 cell;
};
Arrangement ArrangementOf(int tileCount) {
    if (tileCount <= 2) return {2, {340, 450}};
    if (tileCount <= 6) return {tileCount == 4 ? 2 : 3, {260, 360}};
    return {4, {200, 300}};
}

const PlayerInfoStatic* CardOf(const RewardLine& line) {
    return line.Is("Card") ? Inventory::Instance()->GetPlayerInfoStatic(line.Id()) : nullptr;
}

/// Returns a number for sorting the tiles: cards come first, starting with the rarest, and currencies come last.
int PlaceInPopup(const RewardLine& line) {
    if (const PlayerInfoStatic* card = CardOf(line)) return -RarityInfo::Of(card->rarity).Order();
    return line.Is("EventTicket") ? 4 : line.Is("Gems") ? 3 : line.Is("Coins") ? 2 : 1;
}

/// Triggers the lessons about these goods. Called once the player has seen them.
void TellLessons(const Goods& goods) {
    ScriptParams cards;
    for (const RewardLine& line : goods) {
        if (line.Is("EventTicket")) MenuTutorialController::Raise(TriggerTiming::TicketEarned);
        if (line.Is("Card")) cards.push_back(std::to_string(line.Id()));
    }
    MenuTutorialController::Raise(TriggerTiming::SpecificCardEarned, cards);
}

void ShowReward(const RewardContents& reward) { RewardPopup::OfMenu().SetRewardPopupContents(reward); }
void ShowUpgradedAll(const RewardContents& upgraded) { RewardPopup::OfMenu().SetUpgradedAllPopupContents(upgraded); }
const engine::PermanentSubscription showingRewards(StandardUIController::onReward, &ShowReward);
const engine::PermanentSubscription showingUpgrades(StandardUIController::onUpgradedAll, &ShowUpgradedAll);

LocText Level(int level) { return {"txtLevel", {std::to_string(level)}}; }

} // namespace

RewardPopup& RewardPopup::OfMenu() {
    return *engine::Ref(StandardUIController::Instance()->object->GetComponentInChildren<RewardPopup>(true));
}

void RewardPopup::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f("titleText", titleText)("titleImage", titleImage)("additionalInfoText", additionalInfoText);
    f("list", list)("tiles", tiles)("playerCard", playerCard)("rewardTile", rewardTile);
    f("change", change)("fromText", fromText)("toText", toText)("experienceIcon", experienceIcon);
    f("okayButton", okayButton)("celebration", celebration)("delayScaleMultiplier", delayScaleMultiplier);
}

// ---------------------------------------------------------------- collecting the rewards of a frame

void RewardPopup::SetRewardPopupContents(RewardContents reward) {
    isOfUpgrades = false;
    Collect(std::move(reward));
}

void RewardPopup::SetUpgradedAllPopupContents(RewardContents upgraded) {
    if (!waiting) isOfUpgrades = true;
    Collect(std::move(upgraded));
}

void RewardPopup::Collect(RewardContents reward) {
    if (!waiting) {
        waiting = {.title = reward.title, .additionalText = reward.additionalText};
        StandardUIController::Instance()->StartRoutine(ShowWaiting()); // this window may still be inactive
    }
    waiting->goods.Add(reward.goods);
    followUps.push_back(std::move(reward.onOk));
}

engine::Routine RewardPopup::ShowWaiting() {
    co_await engine::EndOfFrame();
    RewardContents reward = *std::exchange(waiting, {});
    Goods goods = reward.goods.Merged();
    std::ranges::stable_sort(goods, {}, &PlaceInPopup);
    if (!isOfUpgrades) followUps.push_back([goods] { TellLessons(goods); });

    if (reward.title.IsEmpty()) reward.title = isOfUpgrades ? "txtDefaultUpgradeTitle" : "txtDefaultRewardTitle";
    Begin(reward.title, isOfUpgrades ? "UI/ribbon_green" : "UI/ribbon", static_cast<int>(goods.size()),
          reward.additionalText);
    for (const RewardLine& line : goods) {
        const PlayerInfoStatic* card = CardOf(line);
        if (card == nullptr) {
            AddTile(rewardTile).GetComponent<SimpleRewardPrefab>()->SetRewardDisplay(line);
            continue;
        }
        auto& tile = *AddTile(playerCard).GetComponent<RewardPopupPlayerCard>();
        isOfUpgrades ? tile.SetUpgradedCard(*card, line.amount) : tile.SetPlayerCard(*card, line.amount);
    }

    const PlayerInfoStatic* rarest = isOfUpgrades || goods.empty() ? nullptr : CardOf(goods.front());
    if (rarest != nullptr) {
        AudioManager::PlaySFX(Celebration::SoundOf(RarityInfo::Of(rarest->rarity)));
        celebration->Play(RarityInfo::Of(rarest->rarity));
    } else {
        AudioManager::PlaySFX(isOfUpgrades ? upgradeSound : "UI_Reward");
        celebration->Play();
    }
}

// ---------------------------------------------------------------- level-ups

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
    holdingBack.Stop();
    okayButton->object->SetActive(false); // restarts its click delay
    okayButton->object->SetActive(true);

    while (!tiles->object->Children().empty()) engine::Destroy(tiles->object->Child(0));
    tilesToShow = tileCount;
    const auto [columns, cell] = ArrangementOf(tileCount);
    tiles->columns = columns;
    tiles->cellSize = cell;
    tiles->Rearrange();
    const int rows = (tileCount + columns - 1) / columns;
    const bool scrolls = rows > rowsWithoutScrolling;
    // Show a part of the next row, to indicate that the list continues.
    const float rowsShown = scrolls ? rowsWithoutScrolling + 0.4f : static_cast<float>(rows);
    list->object->SetActive(tileCount > 0);
    list->SetSize(1, rowsShown * (cell.y + tiles->spacing.y) - tiles->spacing.y + tiles->padding.Sum(1));
    list->GetComponent<engine::ScrollView>()->SetEnabled(scrolls);
    engine::RectTransform::Of(*tiles->object).SetAnchoredPosition({0, 0});

    BringToFront();
    if (!object->IsActive()) return object->SetActive(true);
    windowRect->transform.SetLocalScale(startScale);
    OpenAnimation();
}

engine::SceneObject& RewardPopup::AddTile(const engine::TemplateName& layout) {
    const auto before = static_cast<float>(tiles->object->Children().size());
    engine::SceneObject& tile = *engine::InstantiateInactive(*layout, tiles->object);
    tile.GetOrAddComponent<PopIn>()->delay =
        delayScaleMultiplier * (tilesToShow > 1 ? std::max(0.0f, before - 0.5f) : 1);
    tile.SetActive(true);
    return tile;
}

void RewardPopup::FinishClose() {
    // If rewards are waiting, the popup is about to open again, so `onOk` isn't called yet.
    const auto due = waiting ? decltype(followUps)() : std::exchange(followUps, {});
    NbWindow::FinishClose();
    for (const auto& followUp : due) {
        try {
            if (followUp) followUp();
        } catch (...) {
            engine::Log::CurrentException("Follow-up of a reward popup");
        }
    }
}
