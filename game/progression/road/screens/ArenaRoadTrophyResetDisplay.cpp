/*
 * Shows the trophies kept at the season's reset, the reset level and a countdown to the season's
 * end. It listens for changes only while enabled and redraws everything on each one.
 */
#include "game/progression/road/screens/ArenaRoadTrophyResetDisplay.h"

#include "game/core/texts/AmountText.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/seasons/SeasonManager.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/widgets/CountdownLabel.h"

static const engine::Registered<ArenaRoadTrophyResetDisplay> registeredArenaRoadTrophyResetDisplay;

void ArenaRoadTrophyResetDisplay::OnEnable() {
    UserData::OnTrophyChange.Subscribe(this, &ArenaRoadTrophyResetDisplay::UpdateDisplay);
    UserData::OnNewSeason.Subscribe(this, &ArenaRoadTrophyResetDisplay::UpdateDisplay);
    // Changes made while the component was disabled went unnoticed, so the display is refreshed on
    // each enable.
    UpdateDisplay();
}

// Must undo both subscriptions from OnEnable. Otherwise each further enable would subscribe again.
void ArenaRoadTrophyResetDisplay::OnDisable() {
    UserData::OnTrophyChange.Unsubscribe(this);
    UserData::OnNewSeason.Unsubscribe(this);
}

void ArenaRoadTrophyResetDisplay::UpdateDisplay() {
    const Parts parts(*object);
    const UserData& player = *UserData::Instance();
    parts.Text("Text", {"txtRoadReset",
                        {GroupedText(player.GetResetTrophies()), GroupedText(SeasonRollover::trophyResetLevel)}});
    // After the end of the month, the countdown stays at zero until the new season begins.
    parts.Get<CountdownLabel>("Time").CountTo({player.IsNewSeason() ? 0 : SeasonManager::GetSeasonEndTimeTicks()});
}
