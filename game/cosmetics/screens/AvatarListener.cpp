/*
 * Fills an image with the player's current avatar once at the start and again on each avatar
 * change. Without user data it hides its object and never subscribes.
 */
#include "game/cosmetics/screens/AvatarListener.h"

#include "engine/ui/Image.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"

static const engine::Registered<AvatarListener> registeredAvatarListener;

void AvatarListener::OnStart() {
    if (!UserData::Available() || !ArenaCatalog::Current().showAvatar) return object->SetActive(false);
    UserData::OnAvatarChange.Subscribe(this, &AvatarListener::SetCurrentAvatar);
    SetCurrentAvatar();
}

// The argument is only there to fit the event; the avatar is read from the user data. An unknown
// id leaves the previous picture in place.
void AvatarListener::SetCurrentAvatar(int) {
    if (const AvatarCosmetic* avatar = CosmeticResources::GetAvatar(UserData::Instance()->CurrentAvatar()))
        GetComponent<engine::Image>()->SetPicture(avatar->picture);
}
