#pragma once

#include "engine/scene/Layout.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/popups/RewardContents.h"

#include <optional>

class Celebration;
class LocalizedTMPro;
class PlayerInfoStatic;
namespace engine {
class Button;
class GridLayout;
class RectTransform;
} // namespace engine

/// Shows what the player has just received; `StandardUIController::ShowRewardPopup` leads here. What comes in one frame
/// is shown together, under the first title. What comes later takes the place of what is shown. Every follow-up runs
/// once, when the popup closes.
class RewardPopup : public NbWindow {
public:
    /// The menu's, which sleeps until it is first shown.
    static RewardPopup& OfMenu();

    void SetRewardPopupContents(RewardContents reward);
    /// The counts of the cards are upgrades.
    void SetUpgradedAllPopupContents(RewardContents upgraded);
    void SetUpgradePopupContents(const PlayerInfoStatic& card, int fromLevel, int toLevel, std::function<void()> onOk);
    /// Multipliers are percent.
    void SetExperienceLevelUpPopupContents(int fromLevel, int toLevel, int fromMultiplier, int toMultiplier,
                                           std::function<void()> onOk);

    void FinishClose() override;
    void Describe(engine::Fields& f) override;

private:
    void Collect(RewardContents reward);
    engine::Routine ShowWaiting();
    /// Opens the window, or opens it anew, with room for this many tiles and nothing in it.
    void Begin(const LocText& title, const char* ribbon, int tileCount, const LocText& additionalText = {});
    void ShowChange(const LocText& from, const LocText& to);
    /// It pops in after those before it.
    engine::SceneObject& AddTile(const engine::TemplateName& layout);

    float delayScaleMultiplier = 0.1f; ///< Seconds from one tile to the next.
    engine::Ref<LocalizedTMPro> titleText, additionalInfoText, fromText, toText;
    engine::Ref<engine::Image> titleImage;
    engine::Ref<engine::RectTransform> list;
    engine::Ref<engine::GridLayout> tiles;
    engine::Ref<engine::SceneObject> change, experienceIcon;
    engine::Ref<engine::Button> okayButton;
    engine::Ref<Celebration> celebration;
    engine::TemplateName playerCard, rewardTile;

    std::optional<RewardContents> waiting; ///< For the end of the frame.
    bool isOfUpgrades = false;
    int tilesToShow = 0;
    std::vector<std::function<void()>> followUps;
    engine::RoutineHandle holdingBack;
};
