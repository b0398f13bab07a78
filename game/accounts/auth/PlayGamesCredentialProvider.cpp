/*
 * Signs in to the game service and passes the player's code on as a credential, unless the saves
 * stay on this device.
 */
#include "game/accounts/auth/PlayGamesCredentialProvider.h"

#include "game/persistence/saves/SaveFileManager.h"
#include "services/gameservices/GameServices.h"

void PlayGamesCredentialProvider::AcquireCredential(Acquired onSuccess, std::function<void()> onFail) {
    services::GameServices::Instance().SignIn([=](const services::Answer<services::GameServices::Player>& player) {
        if (!player) {
            Log("The game service has no player: " + player.error);
            onFail();
        } else if (SaveFileManager::LocalOnly()) {
            Warning("The saves stay on this device, so no credential is fetched.");
            // The login itself worked, so `onFail` isn't called, but `AuthController` still
            // reports `CRED_FAILED`.
            onSuccess(std::nullopt);
        } else {
            onSuccess(Credential{providerId, player.value->code});
        }
    });
}
