#pragma once

#include "engine/scene/Component.h"
#include "game/core/Enums.h"
#include "game/core/texts/LocText.h"

class ClaimMarks;
class Emote;
class LocalizedTMPro;
class NbButton;
class RandomCardIcon;
class SmallCard;
struct ChestInfo;
struct RewardLine;
struct RewardLook;
namespace Chests {
enum class ChestType;
}
namespace engine {
class Image;
}

/// One reward on any screen that promises some: what it is, whether it is locked, waiting or taken, and the tap that
/// claims it. A screen derives its own tile and says how a claim is made:
///
///     <object name="RoadReward" layout="rewards/RewardTile"> <RoadReward/> </object>
///
/// The parts are found by their names in that layout.
class BaseRewardPrefab : public engine::Component {
public:
    bool showChestName = true, showEmoteName = true, showAvatarName = true;
    bool isNext = false; ///< The player is working towards this one. Say so before `SetRewardDisplay`.

    /// After a claim that was granted.
    engine::Event<> OnClaimed;
    /// The player has tapped a chest that he can't have yet, and wants to know what is in it.
    inline static engine::Event<const ChestInfo&, engine::SceneObject& /*tile*/> OnChestInfoRequested;

    virtual void SetRewardDisplay(const RewardLine& reward, bool received = false, bool receivable = false,
                                  int index = 0, bool showState = false);
    virtual void RedeemButtonClick();
    void HideRewardVisuals();
    bool IsCardReward() const;
    /// Shows what its emote does. Nothing for other rewards.
    void PlayEmote();

    void Describe(engine::Fields& f) override;

protected:
    virtual void SetChestDisplay(Chests::ChestType chestType);
    virtual void RequestReward();
    /// Gives the reward. False when it was refused: the tile then stays as it is.
    virtual bool RewardRequestHandler() = 0;
    virtual bool IsLocked() const = 0;
    /// Why it can't be claimed now.
    virtual LocText CannotReceive() const = 0;
    virtual LocText AlreadyReceived() const { return "txtRewardAlreadyClaimed"; }
    virtual bool BeforeReceiveCheck() { return true; }

    RewardType rewardType = RewardType::Gold;
    bool canReceive = false, wasReceived = false;
    int rewardIndex = 0; ///< The tile's place in the list of its screen.
    const ChestInfo* chestInfo = nullptr;

private:
    void FindParts();
    void ShowPicture(const std::string& name);
    void ShowLook(const RewardLine& reward, const RewardLook& look);
    void ShowCard(int id, const std::string& rarity);
    void ShowName(const LocText& name, bool isShown);
    void ShowState();

    int emoteId = -1;
    engine::Ref<NbButton> requestRewardButton;
    engine::Ref<engine::Image> picture;
    engine::Ref<Emote> playing;
    engine::Ref<SmallCard> cardPrefab;
    engine::Ref<RandomCardIcon> randomCardIcon;
    engine::Ref<LocalizedTMPro> rewardName;
    engine::Ref<ClaimMarks> marks;
};
