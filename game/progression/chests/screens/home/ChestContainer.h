#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

/// The row of chest slots. Each child is the place of a slot, and gets a tile if there is a chest in it.
class ChestContainer : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void PopulateStandardMenuChests();

    engine::TemplateName chestSlotPrefab;
};
