/*
 * Fills a grid with a tile for each avatar that isn't hidden and then puts badges on the new ones.
 * The tiles handle taps and later changes themselves.
 */
#include "game/cosmetics/screens/AvatarWindow.h"

#include "game/cosmetics/CosmeticResources.h"
#include "game/cosmetics/screens/AvatarPrefab.h"
#include "game/cosmetics/screens/CosmeticNews.h"

static const engine::Registered<AvatarWindow> registeredAvatarWindow;

void AvatarWindow::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("avatarsGridContainer", avatarsGridContainer)("avatarPrefab", avatarPrefab)("scrollRect", scrollRect);
}

// Can be called again, because it first removes the old tiles. That loop only ends if Destroy
// takes a child out of the list at once.
void AvatarWindow::PopulateContainer() {
    while (!avatarsGridContainer->Children().empty()) engine::Destroy(avatarsGridContainer->Child(0));
    for (const AvatarCosmetic& avatar : CosmeticResources::AvatarDB()) {
        if (avatar.hidden) continue;
        engine::SceneObject* tile = engine::Instantiate(*avatarPrefab, avatarsGridContainer.Get());
        // CosmeticNews looks for tiles by this exact name.
        tile->name = fmt::format("Avatar{}", avatar.id);
        tile->GetComponent<AvatarPrefab>()->Init(&avatar,
                                                 {.showLocked = true, .showIsCurrent = true, .interactable = true});
    }
    // Has to come after the loop: MarkTiles forgets the new avatars even if it finds no tile for
    // them.
    CosmeticNews::MarkTiles(true, *avatarsGridContainer);
}
