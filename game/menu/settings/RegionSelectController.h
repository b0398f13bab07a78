#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

class LocalizedTMPro;

/// The row for one region.
class RegionSectionScript : public engine::Component {
public:
    std::string regionCode;
    engine::Ref<LocalizedTMPro> regionName;
    engine::Ref<engine::SceneObject> selectedButton;

    void UpdateRegionSelection();
    void Describe(engine::Fields& f) override;
};

/// Lets the player choose the region where they meet others. Nothing changes until they confirm.
class RegionSelectController : public engine::Component {
public:
    void UpdateSections(const std::string& selectionCode);
    void ConfirmSelection();
    engine::Event<> onConfirmed;

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    std::string currentSelection; ///< Empty for an automatic choice.
    engine::TemplateName RegionSectionPrefab;
    engine::Ref<engine::SceneObject> RegionSelectContent;
};
