#pragma once

/// Meets the player who comes back from a lost duel: with tips while he is new, later with a chest for an ad.
namespace SupportChestController {

void OnReturnToMenu();
void ShowSupportChestPopup();

} // namespace SupportChestController
