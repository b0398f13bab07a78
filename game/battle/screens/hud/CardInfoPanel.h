#pragma once

#include "game/core/singletons/SceneSingleton.h"

class GenericPopupMessagePrefab;

namespace TDCore {

/// Explains what a card does, while a finger rests on it or on one of its towers.
class CardInfoPanel : public SceneSingleton<CardInfoPanel> {
public:
    /// Returns false if the panel stays closed, such as in a tutorial or when the match is over.
    static bool Show(int cardId);

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Ref<GenericPopupMessagePrefab> message;
    glm::vec2 fingerPlace{0};
};

} // namespace TDCore
