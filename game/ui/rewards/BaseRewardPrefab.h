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

/// The base class of tiles for one reward. A tile shows the reward and whether it is locked, available or claimed, and
/// a tap claims it. A screen derives its own tile and defines how a reward is claimed:
///
///     <object name="PassReward" layout="rewards/RewardTile"> <BattlePassRewardVis/> </object>
///
/// The tile needs the children of that layout.
class BaseRewardPrefab : public engine::Component {
public:
    bool showChestName = true, showEmoteName = true, showAvatarName = true;
    /// Whether the player is working towards this reward. Set this before calling `SetRewardDisplay`.
    bool isNext = false;

    /// Raised after a successful claim.
    engine::Event<> OnClaimed;
    /// Raised when the player taps a chest that they can't claim yet, to show what it may contain.
    inline static engine::Event<const ChestInfo&, engine::SceneObject& /*tile*/> OnChestInfoRequested;

    virtual void SetRewardDisplay(const RewardLine& reward, bool received = false, bool receivable = false,
                                  int index = 0, bool showState = false);
    virtual void RedeemButtonClick();
    void HideRewardVisuals();
    bool IsCardReward() const;
    /// Plays the emote, if the reward is one.
    void PlayEmote();

    void Describe(engine::Fields& f) override;

protected:
    virtual void SetChestDisplay(Chests::ChestType chestType);
    virtual void RequestReward();
    /// Grants the reward. Returns false if it was refused, in which case the tile doesn't change.
    virtual bool RewardRequestHandler() = 0;
    virtual bool IsLocked() const = 0;
    /// Returns the reason why the reward can't be claimed now.
    virtual LocText CannotReceive() const = 0;
    virtual LocText AlreadyReceived() const { return "txtRewardAlreadyClaimed"; }
    virtual bool BeforeReceiveCheck() { return true; }

    RewardType rewardType = RewardType::Gold;
    bool canReceive = false, wasReceived = false;
    int rewardIndex = 0; ///< The number that the screen has passed to `SetRewardDisplay`.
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
