/*
 * Keeps one of the tips active at a time; OnStart, NextTip and PrevTip all go through Show, which
 * wraps the index.
 */
#include "game/ui/controls/TipController.h"

#include "engine/core/Random.h"

static const engine::Registered<TipController> registeredTipController;

void TipController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("tips", tips);
    f.Method("NextTip", this, &TipController::NextTip).Method("PrevTip", this, &TipController::PrevTip);
}

void TipController::OnStart() { Show(engine::Random::Decoration().Range(0, static_cast<int>(tips.size()))); }

void TipController::Show(int tip) {
    const auto count = static_cast<int>(tips.size());
    if (count == 0) return;
    // Adding count keeps the remainder from going negative: with 5 tips, -1 becomes 4 and 5
    // becomes 0.
    currentTip = (tip + count) % count;
    for (int i = 0; i < count; ++i) tips[i]->SetActive(i == currentTip);
}
