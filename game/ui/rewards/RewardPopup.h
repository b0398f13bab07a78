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

/// Shows what the player has just received. Call `StandardUIController::ShowRewardPopup` to open it. Rewards from the
/// same frame are shown together, under the first title. Later rewards replace what is shown. Every `onOk` runs once,
/// when the popup closes.
class RewardPopup : public NbWindow {
public:
    /// Returns the menu's popup, which stays inactive until it is first shown.
    static RewardPopup& OfMenu();

    void SetRewardPopupContents(RewardContents reward);
    /// Shows upgraded cards. Each card's amount is its number of upgrades.
    void SetUpgradedAllPopupContents(RewardContents upgraded);
    void SetUpgradePopupContents(const PlayerInfoStatic& card, int fromLevel, int toLevel, std::function<void()> onOk);
    /// The multipliers are in percent.
    void SetExperienceLevelUpPopupContents(int fromLevel, int toLevel, int fromMultiplier, int toMultiplier,
                                           std::function<void()> onOk);

    void FinishClose() override;
    void Describe(engine::Fields& f) override;

private:
    void Collect(RewardContents reward);
    engine::Routine ShowWaiting();
    /// Opens the window, or plays its opening animation again, without tiles but with room for `tileCount` of them.
    void Begin(const LocText& title, const char* ribbon, int tileCount, const LocText& additionalText = {});
    void ShowChange(const LocText& from, const LocText& to);
    /// Adds a tile, which pops in after those before it.
    engine::SceneObject& AddTile(const engine::TemplateName& layout);

    float delayScaleMultiplier = 0.1f; ///< Approximate seconds between two tiles.
    engine::Ref<LocalizedTMPro> titleText, additionalInfoText, fromText, toText;
    engine::Ref<engine::Image> titleImage;
    engine::Ref<engine::RectTransform> list;
    engine::Ref<engine::GridLayout> tiles;
    engine::Ref<engine::SceneObject> change, experienceIcon;
    engine::Ref<engine::Button> okayButton;
    engine::Ref<Celebration> celebration;
    engine::TemplateName playerCard, rewardTile;

    std::optional<RewardContents> waiting; ///< Shown at the end of the frame.
    bool isOfUpgrades = false;
    int tilesToShow = 0;
    std::vector<std::function<void()>> followUps;
    engine::RoutineHandle holdingBack;
};
