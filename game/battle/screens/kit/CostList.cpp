#include "game/battle/screens/kit/CostList.h"

#include "game/battle/screens/kit/UI.h"
#include "game/battle/screens/kit/UIObject.h"
#include "game/battle/units/databases/Rsc_DB.h"

#include <fmt/core.h>

namespace TDCore {

static const engine::Registered<CostList> registeredCostList;

void CostList::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("ownIcon", ownIcon);
}

void CostList::Show(const std::vector<float>& amounts) {
    const int count = std::min(static_cast<int>(amounts.size()), Rsc_DB::GetCount());
    KeepLines(count);
    for (int kind = 0; kind < count; ++kind) ShowLine(kind, Rsc_DB::GetIcon(kind), amounts[kind]);
}

void CostList::ShowOwn(float amount) {
    KeepLines(1);
    ShowLine(0, ownIcon, amount);
}

void CostList::KeepLines(std::size_t count) {
    while (object->Children().size() < count) UI::Clone(*object->Child(0));
    for (std::size_t line = 0; engine::SceneObject * child : object->Children()) child->SetActive(line++ < count);
}

void CostList::ShowLine(std::size_t line, const engine::Picture& icon, float amount) {
    const UIObject entry(*object->Child(line));
    entry.imgMain->SetPicture(icon);
    entry.lbMain->SetText(fmt::format("{:.0f}", amount));
}

} // namespace TDCore
