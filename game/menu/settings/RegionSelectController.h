#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

class LocalizedTMPro;

/// The row of one region.
class RegionSectionScript : public engine::Component {
public:
    std::string regionCode;
    engine::Ref<LocalizedTMPro> regionName;
    engine::Ref<engine::SceneObject> selectedButton;

    void UpdateRegionSelection();
    void Describe(engine::Fields& f) override;
};

/// Lets the player choose where he meets others. Nothing changes until he confirms.
class RegionSelectController : public engine::Component {
public:
    void UpdateSections(const std::string& selectionCode);
    void ConfirmSelection();
    engine::Event<> onConfirmed;

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    std::string currentSelection; ///< Empty: whichever suits.
    engine::TemplateName RegionSectionPrefab;
    engine::Ref<engine::SceneObject> RegionSelectContent;
};
