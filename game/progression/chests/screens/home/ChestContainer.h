#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

/// The row of slots. Each child is the place of one, and gets a tile while a chest lies there.
class ChestContainer : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void PopulateStandardMenuChests();

    engine::TemplateName chestSlotPrefab;
};
