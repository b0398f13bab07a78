#include "game/ui/rewards/BaseRewardPrefab.h"

#include "engine/ui/Image.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/goods/RewardKind.h"
#include "game/progression/chests/Chests.h"
#include "game/ui/cards/Emote.h"
#include "game/ui/cards/SmallCard.h"
#include "game/ui/elements/RandomCardIcon.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/kit/ClaimMarks.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/notices/ToasterManager.h"

void BaseRewardPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("showChestName", showChestName)("showEmoteName", showEmoteName)("showAvatarName", showAvatarName);
}

/// A tile may be filled before it is first shown, so this can't wait for `OnCreate`.
void BaseRewardPrefab::FindParts() {
    if (requestRewardButton) return;
    requestRewardButton = GetComponent<NbButton>();
    requestRewardButton->onClick.Subscribe(this, &BaseRewardPrefab::RedeemButtonClick);
    picture = object->Find("Picture")->GetComponent<engine::Image>();
    playing = object->GetComponentInChildren<Emote>(true);
    cardPrefab = object->GetComponentInChildren<SmallCard>(true);
    randomCardIcon = object->GetComponentInChildren<RandomCardIcon>(true);
    rewardName = object->Find("Name")->GetComponent<LocalizedTMPro>();
    marks = GetComponent<ClaimMarks>();
}

bool BaseRewardPrefab::IsCardReward() const {
    return cardPrefab && (cardPrefab->object->IsActiveSelf() || randomCardIcon->object->IsActiveSelf());
}

// ---------------------------------------------------------------- display

void BaseRewardPrefab::SetRewardDisplay(const RewardLine& reward, bool received, bool receivable, int index,
                                        bool showState) {
    canReceive = receivable;
    wasReceived = received;
    rewardIndex = index;
    chestInfo = nullptr;
    emoteId = reward.Is("Emote") ? reward.Id() : -1;
    HideRewardVisuals();

    if (const auto look = RewardLook::Of(reward)) ShowLook(reward, *look);
    if (showState) ShowState();
}

void BaseRewardPrefab::HideRewardVisuals() {
    FindParts();
    for (engine::SceneObject* part :
         {picture->object, playing->object, cardPrefab->object, randomCardIcon->object, rewardName->object})
        part->SetActive(false);
}

void BaseRewardPrefab::ShowPicture(const std::string& name) {
    picture->object->SetActive(true);
    picture->SetPicture(name);
}

void BaseRewardPrefab::ShowLook(const RewardLine& reward, const RewardLook& look) {
    rewardType = look.type;
    if (rewardType == RewardType::Chest) {
        const Chests::ChestType chestType = Chests::ParseChestType(reward.rewardId).value();
        chestInfo = Chests::GetChestInfo(chestType, reward.rewardArena);
        return SetChestDisplay(chestType);
    }
    if (!look.rarity.empty()) ShowCard(reward.Id(), look.rarity);
    if (!look.picture.empty()) ShowPicture(look.picture);
    ShowName(look.Caption(reward.amount),
             rewardType == RewardType::Emote ? showEmoteName : rewardType != RewardType::Avatar || showAvatarName);
}

void BaseRewardPrefab::ShowCard(int id, const std::string& rarity) {
    const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(id);
    cardPrefab->object->SetActive(card != nullptr);
    randomCardIcon->object->SetActive(card == nullptr);
    if (card != nullptr) cardPrefab->Show(*card);
    else randomCardIcon->SetCardRarity(rarity);
}

void BaseRewardPrefab::ShowName(const LocText& name, bool isShown) {
    rewardName->object->SetActive(isShown);
    rewardName->Show(name);
}

void BaseRewardPrefab::SetChestDisplay(Chests::ChestType chestType) {
    ShowPicture(Chests::GetChestSprite(chestType));
    ShowName(LocText::Final(Chests::GetChestNameFromType(chestType)), showChestName);
}

void BaseRewardPrefab::ShowState() {
    using enum ClaimState;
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

// ---------------------------------------------------------------- claiming

void BaseRewardPrefab::RedeemButtonClick() {
    if (!NbGameManager::ConnectionCheck()) return;
    if (!canReceive) PlayEmote();
    if (!canReceive && !wasReceived && chestInfo != nullptr) OnChestInfoRequested(*chestInfo, *object);
    if (!BeforeReceiveCheck()) return;
    if (canReceive && !wasReceived) RequestReward();
    else ToasterManager::Toast(wasReceived ? AlreadyReceived() : CannotReceive());
}

void BaseRewardPrefab::PlayEmote() {
    if (const EmoteCosmetic* emote = CosmeticResources::GetEmote(emoteId)) playing->ShowEmote(*emote);
}

void BaseRewardPrefab::RequestReward() {
    const int claimed = rewardIndex;
    if (!RewardRequestHandler()) return;
    // The claim may have made the screen destroy this tile, or reuse it for the next reward.
    if (marks && rewardIndex == claimed) {
        wasReceived = true;
        marks->Show(ClaimState::Claimed);
    }
    OnClaimed();
}
