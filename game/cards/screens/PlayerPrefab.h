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

/// A card as the menu shows it everywhere: picture, name, level, and the copies for its next upgrade. It follows every
/// change of the card.
class PlayerPrefab : public engine::Component {
public:
    /// In the collection a tile also tells what the player lacks, what is new and what is in the deck.
    void Initialize(const PlayerInfoStatic& newCard, bool isInInventory = false);
    const PlayerInfoStatic* Card() const { return card; }

    /// A new tile in a place of another size, which it fills. It isn't active yet.
    static PlayerPrefab* MakeFor(engine::SceneObject& place, const engine::TemplateName& playerPrefab);

    /// What a tap does. Without it a tile is only looked at.
    void SetTap(std::function<void()> onTap);

    /// Plays how an upgrade uses up copies.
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

    bool showsOrigin = false;  ///< Also outside the collection, it tells where a card that the player lacks comes from.
    bool namesMissing = false; ///< In the collection, a card that the player lacks keeps its name to itself.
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
