#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"

#include <functional>

class NbButton;
class PlayerInfoStatic;

/// A card as the menu shows it everywhere: picture, name, level, and the copies for its next upgrade. It follows every
/// change of the card.
class PlayerPrefab : public engine::Component {
public:
    /// In the collection a tile also tells what the player lacks, what is new and what is in the deck.
    void Initialize(const PlayerInfoStatic& newCard, bool isInInventory = false);
    const PlayerInfoStatic* Card() const { return card; }

    /// What a tap does. Without it a tile is only looked at.
    void SetTap(std::function<void()> onTap);

    /// Plays how an upgrade uses up copies.
    void UpgradeAnimation(float duration, int upgradeCost, int cardCount);

    static std::string GetPathToPlayerSprite(const PlayerInfoStatic& card);
    static std::string GetPathToRaritySprite(const PlayerInfoStatic& card);

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Show();
    void ShowProgress();
    void OnPlayerChange(const PlayerInfoStatic* changed);
    void OnNumNewCardChange(int count);
    engine::Routine CountDown(float duration, int upgradeCost, int cardCount);

    const PlayerInfoStatic* card = nullptr;
    bool inInventory = false;

    engine::Ref<NbButton> button;
    engine::Ref<engine::Image> frame, playerImage;
    engine::Ref<engine::Label> nameText, levelText, progressText, arenaText;
    engine::Ref<engine::SceneObject> levelPlate, newCardBadge, selectedImage, lockedImage, upgradeImage;
    engine::Ref<engine::Slider> levelProgressBar;
    engine::Ref<engine::Image> progressFill;
    engine::RoutineHandle countDown;
};
