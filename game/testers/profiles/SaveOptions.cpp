/*
 * Offers testers an action that wipes the player's folder, signs out, overwrites the three device
 * tokens for logins and accounts, and then quits. It can be chosen only while the user data is
 * available.
 */
#include "engine/scene/Loop.h"
#include "game/accounts/FirebaseAuthenticator.h"
#include "game/core/testers/Option.h"
#include "game/persistence/PlayerFolder.h"
#include "game/persistence/record/UserData.h"
#include "services/cloud/DeviceTokens.h"

namespace {

void WipeSavedData() {
    PlayerFolder::Wipe();
    FirebaseAuthenticator::Instance()->SignOut();
    using enum services::DeviceTokens::Kind;
    for (const auto token : {Login, Account, AnonymousAccount}) services::DeviceTokens::Set(token, "");
    engine::Loop::Quit();
}

const testers::Action wipeAction{
    "Saves",
    "WipeSavedData",
    &WipeSavedData,
    {.needs = &UserData::Available, .asks = "Deletes the account on this device, and quits.", .ends = true}};

} // namespace
