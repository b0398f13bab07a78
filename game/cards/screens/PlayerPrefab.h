#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"

#include <functional>

class ArenaIconDisplay;
class NbButton;
class PlayerInfoStatic;
namespace TDCore {
class LevelPerkBadge;
}

/// A card as the menu shows it: picture, name, level, and the copies for its next upgrade. Updates itself when the card
/// changes.
class PlayerPrefab : public engine::Component {
public:
    /// Sets the card. With `isInInventory`, the tile also shows whether the card is missing, new or in the deck.
    void Initialize(const PlayerInfoStatic& newCard, bool isInInventory = false);
    const PlayerInfoStatic* Card() const { return card; }

    /// Creates a tile that fills `place`. The tile is inactive at first.
    static PlayerPrefab* MakeFor(engine::SceneObject& place, const engine::TemplateName& playerPrefab);

    /// Sets what a tap does. Without this, the tile can't be tapped.
    void SetTap(std::function<void()> onTap);

    /// Animates how an upgrade uses up copies.
    void UpgradeAnimation(float duration, int upgradeCost, int cardCount);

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

    /// Whether the tile shows where a missing card can be found, even without `isInInventory`.
    bool showsOrigin = false;
    /// Whether tiles that are dimmed because the card is missing still show its name.
    bool namesMissing = false;
    engine::Ref<engine::SceneObject> battlepassLock;
    engine::Ref<ArenaIconDisplay> arenaIcon;
    engine::Ref<NbButton> button;
    engine::Ref<engine::Image> frame, playerImage;
    engine::Ref<engine::Label> nameText, levelText, progressText, arenaText;
    engine::Ref<engine::SceneObject> levelPlate, newCardBadge, selectedImage, lockedImage, upgradeImage, shineObject;
    engine::Ref<engine::Slider> levelProgressBar;
    engine::Ref<engine::Image> progressFill;
    engine::Ref<TDCore::LevelPerkBadge> perkBadge;
    engine::RoutineHandle countDown;
};
