#include "game/quests/screens/QuestDisplayPrefab.h"

#include "engine/ui/Image.h"
#include "game/ads/screens/AdOffer.h"
#include "game/core/NbGameManager.h"
#include "game/core/texts/AmountText.h"
#include "game/device/AudioManager.h"
#include "game/pass/screens/PassWindows.h"
#include "game/persistence/record/UserData.h"
#include "game/quests/QuestManager.h"
#include "game/quests/screens/QuestIcons.h"
#include "game/stats/GameStatTracker.h"
#include "game/ui/effects/Celebration.h"
#include "game/ui/effects/PopIn.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/kit/TaskRow.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/CountdownLabel.h"

static const engine::Registered<QuestDisplayPrefab> registeredQuestDisplayPrefab;

static ActiveQuest* HeldQuest(int questID) { return QuestManager::Instance()->Tracker().Find(questID); }

void QuestDisplayPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("OnMainButton", this, &QuestDisplayPrefab::OnMainButton);
    f.Method("RequestQuestRefresh", this, &QuestDisplayPrefab::RequestQuestRefresh);
}

engine::SceneObject& QuestDisplayPrefab::RedeemButton() const { return Parts(*object)["Side/Collect"]; }

void QuestDisplayPrefab::SetQuestDisplay(ActiveQuest& quest, bool arrives) {
    using State = TaskRow::State;
    questID = quest.questID;
    trackingID = quest.trackingID;
    const bool isLocked = quest.IsLocked(), playsAd = quest.questType == QuestType::WatchAd && !quest.complete;
    GetComponent<TaskRow>()->Show({.icon = engine::Picture(IconOfQuest(quest.questType)),
                                   .title = LocText::Final(quest.GetDescription()),
                                   .done = quest.complete ? quest.questTarget : quest.questProgress,
                                   .needed = quest.questTarget,
                                   .reward = LocText::Final(quest.GetRewardString()),
                                   .state = quest.redeemed   ? State::Collected
                                            : quest.complete ? State::Done
                                            : isLocked       ? State::Locked
                                                             : State::Open});
    const Parts parts(*object);
    parts.Text("Bar/Label", quest.complete ? LocText("txtQuestComplete")
                                           : LocText::Final(GroupedText(quest.questProgress) + " / " +
                                                            GroupedText(quest.questTarget)));

    RedeemButton().SetActive(!quest.isPlaceholder || quest.complete);
    parts.Text("Side/Collect/Label", quest.redeemed ? "txtQuestClear" : playsAd ? "txtQuestWatch" : "txtCollect");
    NbButton& button = parts.Get<NbButton>("Side/Collect");
    const std::string look = quest.IsRedeemable() ? "UI/button_price"
                             : playsAd            ? "UI/button_secondary"
                                                  : "UI/button_disabled";
    button.SetPictures(engine::Picture(look), engine::Picture(quest.complete || playsAd ? look + "_pressed" : look));
    button.SetInteractable(!quest.redeemed && !isLocked);

    parts["Swap"].SetActive(quest.questCategory == QuestCategory::Daily && !quest.complete);
    parts["Bar"].SetActive(!quest.isPlaceholder && !isLocked);
    parts["Opens"].SetActive(isLocked);
    if (isLocked) {
        CountdownLabel& opens = parts.Get<CountdownLabel>("Opens");
        opens.write = [](double seconds) { return QuestTime::DisplayTimeRemaining(seconds, true, {.seconds = true}); };
        opens.CountTo(quest.lockedTime.End());
    }
    if (arrives) GetComponent<PopIn>()->Play();
}

void QuestDisplayPrefab::OnMainButton() {
    const ActiveQuest* quest = HeldQuest(questID);
    if (quest == nullptr || quest->trackingID != trackingID || quest->redeemed) return;
    if (quest->complete) RequestQuestRedeem();
    else if (quest->questType == QuestType::WatchAd) RequestQuestAd();
    else ToasterManager::Toast({"QuestMoreToComplete", {GroupedText(quest->questTarget - quest->questProgress)}});
}

void QuestDisplayPrefab::RequestQuestRedeem() {
    if (!NbGameManager::ConnectionCheck()) return;
    ActiveQuest shown = *HeldQuest(questID); // copied, because the quest may leave the list when it is paid
    const UserData& player = *UserData::Instance();
    const int pointsBefore = player.GetBattlePassPoints();
    const std::optional<Goods> given = QuestManager::Instance()->RedeemQuest(questID);
    if (!given) return;
    shown.redeemed = true;
    if (!shown.rerollOnComplete) SetQuestDisplay(shown);
    Parts(*object).Get<Celebration>("Cheer").Play();
    AudioManager::PlayPresetSFX(AudioManager::AudioTypeEnum::ReceiveCurrency);

    const int arrived = player.GetBattlePassPoints() - pointsBefore;
    if (arrived > 0) PassWindows::ShowHeartsArrive();
    if (arrived < shown.Hearts()) ToasterManager::Toast("HeartLimitReached");
    Goods cards;
    std::ranges::copy_if(*given, std::back_inserter(cards), [](const RewardLine& line) { return line.Is("Card"); });
    if (!cards.empty()) StandardUIController::ShowRewardPopup({.goods = cards, .title = "txtQuestRewards"});
}

// An ad may outlast the window, so these two functions only call the rules, whose events update the window.

void QuestDisplayPrefab::RequestQuestAd() {
    AdOffer::Play("quest_ad", [](bool isRewarded) {
        if (!isRewarded) return engine::Log::Warning("Quest ad is not available, please try next time.");
        GameStatTracker::WatchedQuestAd();
        QuestManager::QuestsUpdated();
    });
}

void QuestDisplayPrefab::RequestQuestRefresh() {
    AdOffer::Play("quest_refresh", [id = questID](bool isRewarded) {
        if (isRewarded) QuestManager::Instance()->RefreshQuest(id);
        else engine::Log::Warning("Refresh ad is not available, please try next time.");
    });
}
