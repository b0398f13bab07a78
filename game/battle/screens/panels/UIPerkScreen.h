#pragma once

#include "game/battle/screens/kit/CostList.h"
#include "game/battle/screens/kit/UIObject.h"
#include "game/battle/screens/kit/UIScreen.h"

namespace TDCore {

/// Lets the player look at perks and buy them one by one. The match is paused while the screen is open.
class UIPerkScreen : public UIScreen {
public:
    std::vector<int> perkIds; ///< Ids of the perks on offer. If empty, all in the database.

    /// A button that the layout has placed, for a tree of perks. Its child "Connector" appears when the perk is bought.
    struct PlacedItem {
        engine::Ref<engine::SceneObject> item;
        int linkedPerkPID = -1;

        void Describe(engine::Fields& f);
    };
    std::vector<PlacedItem> customLayout; ///< If set, replaces the grid.

    void Show();
    void Hide();
    void OnPurchaseButton();

    void Describe(engine::Fields& f) override;

private:
    struct UIPerkItem : UIButton {
        int linkedPerkPID = -1;
        engine::Ref<engine::SceneObject> connector;
    };

    void MakeItems();
    void AddItem(engine::SceneObject& button, int perkId);
    void OnItem(std::size_t index);
    void UpdateList();

    engine::Ref<engine::SceneObject> itemTemplate, selectHighlightT, buttonPurchase;
    engine::Ref<engine::Label> lbPerkCount, lbPerkName, lbPerkDesp, lbPerkUnavailable;
    engine::Ref<CostList> costs;

    std::vector<UIPerkItem> itemList;
    std::size_t selectedIdx = 0;
    float cachedTimeScale = 1;
};

} // namespace TDCore
