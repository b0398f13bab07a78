/*
 * Lists two actions for testers under "Links": one opens the link for updating the game, the other
 * a support mail with a test subject.
 */
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/links/StoreLinks.h"
#include "game/links/SupportMail.h"
#include "services/links/Links.h"

namespace {

const testers::Action linkActions[] = {
    {"Links", "OpenGameUpdateRatingLink", [] { services::Links::Open(StoreLinks::GetUpdateGameLink()); }},
    {"Links",
     "OpenSupportMail",
     [] { SupportMail::OpenContactEmail("Korvane test"); },
     {.needs = &NbGameManager::Available, .closes = true}},
};

} // namespace
