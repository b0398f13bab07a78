#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "engine/ui/pointer/PointerHandlers.h"

class ExchangeController;

/// Shows the possible results while the player holds a finger on the result's card.
class ExchangePreviewWindow : public engine::Component, public engine::PressHandler {
public:
    void OnPointerDown(engine::PointerEvent&) override;
    void OnPointerUp(engine::PointerEvent&) override { potentialResultsContainer->SetActive(false); }

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<ExchangeController> exchangeController;
    engine::Ref<engine::SceneObject> potentialResultsContainer, potentialResults;
    engine::TemplateName resultPrefab;
};
