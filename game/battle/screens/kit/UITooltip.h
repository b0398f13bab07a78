#pragma once

#include "engine/ui/Label.h"
#include "game/battle/screens/kit/CostList.h"
#include "game/core/singletons/SceneSingleton.h"

namespace TDCore {

/// Shows what a button would buy, sell or do, and its price. Shows nothing if the scene has no tooltip.
class UITooltip : public SceneSingleton<UITooltip> {
public:
    struct Content {
        std::string name, description;
        std::vector<float> cost;
        bool isOwnResource = false; ///< Whether `cost` is in the separate resource for abilities or perks.
    };
    /// Shows the tooltip above the button.
    static void Show(const Content& content, engine::SceneObject& button);
    static void Hide();

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SceneObject> panel;
    engine::Ref<engine::Label> labelName, labelDesp;
    engine::Ref<CostList> costs;
};

} // namespace TDCore
