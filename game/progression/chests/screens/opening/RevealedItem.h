#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "game/progression/chests/screens/opening/ChestItem.h"

class Celebration;
class SmallCard;
namespace engine {
class Image;
class Label;
class ParticleSystem;
class RectTransform;
class Slider;
} // namespace engine

/// Shows the item that has just left the chest. Cards arrive face down and turn over. A text below a card says
/// how close it is to its next upgrade or, if it is new, what it does.
class RevealedItem : public engine::Component {
public:
    // How many seconds an epic or legendary card shakes before it turns over.
    float epicBuildUp = 0.55f, legendaryBuildUp = 1.5f;

    /// Finishes when the item and its text have been visible for a moment.
    engine::Routine Show(ChestItem item, const engine::RectTransform& from);
    void Hide();

    void Describe(engine::Fields& f) override;

private:
    engine::Routine BuildUp(const RarityInfo& rarity);
    engine::Routine Turn(const PlayerInfoStatic& card);
    void TellOf(const ChestItem& item);
    void CountCopies(const ChestItem& item);
    void ShowCopies(const PlayerInfoStatic& card, int copies);

    /// The part that flies. It contains the next three objects, one of which is shown.
    engine::Ref<engine::RectTransform> prize;
    engine::Ref<engine::Image> picture, cardBack;
    engine::Ref<SmallCard> cardFace;
    engine::Ref<Celebration> celebration;
    engine::Ref<engine::Image> aura, darkness, flash;
    engine::Ref<engine::ParticleSystem> gathering;

    engine::Ref<engine::SceneObject> cardFacts, cardNew, cardUpgradeable, about;
    engine::Ref<engine::Label> currencyCount, cardCountText, rarityText, descriptionText, progressText;
    engine::Ref<engine::Slider> progressBar;
    engine::Ref<engine::Image> progressFill;
    engine::Tween moving, counting;
};
