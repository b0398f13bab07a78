#pragma once

/// Consoles players who return from a lost duel: new players with tips, others with a chest for watching an ad.
namespace SupportChestController {

void OnReturnToMenu();
void ShowSupportChestPopup();

} // namespace SupportChestController
