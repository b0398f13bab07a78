#include "game/battle/screens/panels/UIPerkScreen.h"

#include "engine/core/Log.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/screens/kit/UI.h"
#include "game/battle/screens/kit/UIItemCallback.h"
#include "game/battle/units/databases/Perk_DB.h"
#include "game/core/texts/LocText.h"

namespace TDCore {

static const engine::Registered<UIPerkScreen> registeredUIPerkScreen;

void UIPerkScreen::Describe(engine::Fields& f) {
    UIScreen::Describe(f);
    f("customLayout", customLayout)("perkIds", perkIds)("itemTemplate", itemTemplate)("selectHighlightT",
                                                                                      selectHighlightT)("costs", costs);
    f("lbPerkCount", lbPerkCount)("lbPerkName", lbPerkName)("lbPerkDesp", lbPerkDesp);
    f("lbPerkUnavailable", lbPerkUnavailable)("buttonPurchase", buttonPurchase);
    f.Method("Show", this, &UIPerkScreen::Show).Method("Hide", this, &UIPerkScreen::Hide);
    f.Method("OnPurchaseButton", this, &UIPerkScreen::OnPurchaseButton);
}

void UIPerkScreen::Show() {
    if (!PerkManager::Available()) return;
    if (itemList.empty()) MakeItems();
    if (itemList.empty()) return;
    if (engine::Time::Scale() > 0) cachedTimeScale = engine::Time::Scale();
    engine::Time::SetScale(0);
    UpdateList();
    ShowScreen();
}

void UIPerkScreen::Hide() {
    engine::Time::SetScale(cachedTimeScale);
    HideScreen();
}

void UIPerkScreen::PlacedItem::Describe(engine::Fields& f) { f("item", item)("linkedPerkPID", linkedPerkPID); }

void UIPerkScreen::MakeItems() {
    for (const PlacedItem& placed : customLayout) AddItem(*placed.item, placed.linkedPerkPID);
    if (!customLayout.empty()) return;
    if (perkIds.empty())
        for (const auto& perk : Perk_DB::GetList()) perkIds.push_back(perk->prefabID);
    for (const int id : perkIds) AddItem(UI::Clone(*itemTemplate, "Item" + std::to_string(itemList.size())), id);
}

void UIPerkScreen::AddItem(engine::SceneObject& button, int perkId) {
    const auto perk = Perk_DB::GetPrefab(perkId);
    button.SetActive(perk != nullptr);
    if (perk == nullptr) return engine::Log::Warning("No perk with matching prefab found");

    const UIPerkItem item{UIButton(button), perkId, button.Find("Connector")};
    if (!perk->icon.IsEmpty()) item.imgMain->SetPicture(perk->icon);
    item.Callbacks().downCB = [this, index = itemList.size()] { OnItem(index); };
    if (item.connector) { // behind all buttons
        item.connector->SetParent(button.Parent());
        item.connector->SetSiblingIndex(0);
    }
    itemList.push_back(item);
}

void UIPerkScreen::UpdateList() {
    for (const UIPerkItem& item : itemList) {
        const Perk::Status status = Perk_DB::GetPrefab(item.linkedPerkPID)->GetStatus();
        item.imgHighlight->SetEnabled(status == Perk::Status::Purchased);
        if (item.connector) item.connector->SetActive(status == Perk::Status::Purchased);
        item.button->SetInteractable(status == Perk::Status::Purchased || status == Perk::Status::Ready);
    }
    lbPerkCount->SetText(
        LocText("txtPurchasedPerks", {std::to_string(PerkManager::GetPurchasedPerkCount(true))}).Get());
    OnItem(selectedIdx);
}

void UIPerkScreen::OnItem(std::size_t index) {
    selectedIdx = index;
    const UIPerkItem& item = itemList.at(index);
    selectHighlightT->SetParent(item.rootObj.Get(), false);
    const Perk& perk = *Perk_DB::GetPrefab(item.linkedPerkPID);
    lbPerkName->SetText(perk.name);
    lbPerkDesp->SetText(perk.desp);
    lbPerkUnavailable->SetText(perk.GetDespUnavailable());
    if (PerkManager::Instance()->useRscManagerForCost) costs->Show(perk.costRsc);
    else costs->ShowOwn(static_cast<float>(perk.cost));
    buttonPurchase->SetActive(perk.GetStatus() == Perk::Status::Ready);
}

void UIPerkScreen::OnPurchaseButton() {
    if (PerkManager::PurchasePerk(itemList.at(selectedIdx).linkedPerkPID)) UpdateList();
}

} // namespace TDCore
