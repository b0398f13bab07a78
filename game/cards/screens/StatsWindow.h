#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "game/cards/screens/StatsGroup.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/shell/StandardMenuPage.h"

namespace engine {
class Button;
} // namespace engine
class Celebration;
class PlayerPrefab;
class SmallCard;
namespace TDCore {
class LevelPerk;
}

/// The window of a card: what it does, its numbers and what would change them, and buttons to upgrade it, to choose its
/// skill and to add it to the deck.
class StatsWindow : public engine::Component {
public:
    static void Open(const PlayerInfoStatic& card, const std::string& window = "cards/StatsWindow");
    /// If true, tapping a card doesn't open its window, because a lesson hasn't highlighted the card that it needs yet.
    inline static bool isHeldBack = false;

    // The buttons of the window.
    void BuyUpgrade();
    void SelectCard();
    void OpenPerkSelect();
    void IncrementUpgradePreviewLevel();
    void IncrementMergePreviewLevel();
    void IncrementPerkPreviewLevel();

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    static constexpr int MAX_MERGE_LEVEL = 6, MAX_PERK_LEVEL = 4;

    void Initialize(const PlayerInfoStatic& newCard);
    void ShowCard();
    void ShowStats();
    void ShowFurtherStats();
    void ShowComparison();
    const PlayerInfoStatic* FindComparison() const;
    void ShowStatus();
    void ShowKeys();
    LocText LockedStatus() const;
    void ShowPreviews();
    void ShowPreviewKeys();
    void ShowSkill();
    /// Increases a previewed level. After the last level, it starts again at the first.
    void StepPreview(int& level, int first, int last);
    void Celebrate();
    engine::Routine UpgradeAnimation(int fromLevel, int cardCost, int cardCount);
    void OnPlayerChange(const PlayerInfoStatic* changed);
    void OnPerkSelected(int changedCard, const TDCore::LevelPerk*);
    void PageChanged(StandardMenuPage page);

    const PlayerInfoStatic* card = nullptr;
    PreviewLevels preview;
    bool isUpgrading = false; ///< Whether an upgrade is in progress.

    engine::Ref<PlayerPrefab> tile;
    engine::Ref<engine::Label> nameText, descriptionText, rarityText;
    engine::Ref<LocalizedTMPro> cardStatus;
    std::vector<engine::Ref<StatsGroup>> rows; ///< Damage, interval, and the two special stats.
    /// If set, each number of the card gets its own row with bars.
    engine::TemplateName statBars;
    engine::Ref<StatsGroup> category1, category2, stat12;
    engine::Ref<engine::SceneObject> comparisonCardPanel, selectedText;
    engine::Ref<SmallCard> comparisonCard;
    engine::Ref<Celebration> celebration;
    engine::Ref<engine::Image> flash;
    engine::Ref<engine::Button> upgradeButton, selectButton, exitButton;
    engine::Ref<engine::Label> priceText;
    engine::Ref<engine::SceneObject> perkSelectButton, newPerkNotification;
    engine::Ref<LocalizedTMPro> activePerkTitle;
    engine::Ref<engine::Image> activePerkIcon;
    engine::Ref<engine::Button> previewUpgradeButton, previewMergeButton, previewPerkButton;
    engine::Ref<engine::SceneObject> previewMergeLevelStars;
};
