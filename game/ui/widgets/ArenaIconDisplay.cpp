/*
 * Draws the icon and number of an arena that other code sets or, with tracking on, of the one that
 * matches the player's trophies.
 */
#include "game/ui/widgets/ArenaIconDisplay.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"

static const engine::Registered<ArenaIconDisplay> registeredArenaIconDisplay;

void ArenaIconDisplay::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("trackPlayerArena", trackPlayerArena)("icon", icon)("number", number);
}

void ArenaIconDisplay::SetArena(int arenaId) {
    icon->SetPicture(ArenaCatalog::GetArenaIcon(arenaId));
    // Ids start at 0 but players see numbers from 1, so id 0 reads "1". The label is optional, the
    // icon isn't.
    if (number) number->SetText(std::to_string(arenaId + 1));
}

void ArenaIconDisplay::UpdateCurrentArenaDisplay() {
    // Without user data the display keeps what it showed before.
    if (UserData::Available())
        SetArena(ArenaCatalog::Current().GetCurrentArenaLevel(UserData::Instance()->TotalTrophies()));
}

void ArenaIconDisplay::OnEnable() {
    if (!trackPlayerArena) return;
    UserData::OnTrophyChange.Subscribe(this, &ArenaIconDisplay::UpdateCurrentArenaDisplay);
    // Trophy changes go unheard while this is disabled, so it catches up here.
    UpdateCurrentArenaDisplay();
}

void ArenaIconDisplay::OnDisable() { UserData::OnTrophyChange.Unsubscribe(this); }
