/*
 * Adds test actions that mark the player for a deal, and an option that shows whether a treatment
 * is running.
 */
#include "game/churn/ChurnManager.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"

namespace {

/// Simulates that live operations have marked this player.
void MarkAsLeaving(int& setting) {
    setting = 1;
    // The new setting has no effect until `Init` evaluates the start cases again.
    ChurnManager::Init();
}

const testers::Action churnActions[] = {
    {"Churn", "FireChurn", [] { MarkAsLeaving(NbGameManager::settings.fireChurn); }},
    {"Churn", "FireChurnPayer", [] { MarkAsLeaving(NbGameManager::settings.fireChurnPayer); }}};
const testers::Option churnActiveOption{"Churn", "ChurnActive", &ChurnManager::IsActive};

} // namespace
