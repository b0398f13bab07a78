#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

class SmallCard;
struct ChestInfo;
namespace engine {
class Label;
}

/// The possible contents of a chest, for its window: currencies, cards by rarity, the guaranteed card, and the odds.
class ChestFacts : public engine::Component {
public:
    /// Call this only once.
    void SetInfo(const ChestInfo& chest);

    /// Returns a text such as "20" or "20 - 40".
    static std::string Range(int min, int max);

    void Describe(engine::Fields& f) override;

private:
    void ShowSpecialGrant(ChestInfo& chest);
    void ShowCards(const ChestInfo& chest);
    void ShowChances(const ChestInfo& chest);
    void AddFact(engine::SceneObject& section, const std::string& picture, const std::string& amount,
                 const std::string& caption) const;

    engine::Ref<engine::SceneObject> currencyContainer, guaranteedCardsContainer, extraCardsContainer,
        specialGrantContainer;
    engine::Ref<engine::Label> totalCardsText, extraCardsText, chancesText, specialGrantCountText, specialGrantNameText;
    engine::Ref<SmallCard> specialGrantCard;
    engine::TemplateName factPrefab;
};
