#pragma once

struct CosmeticUnlock;
namespace engine {
class SceneObject;
}

/// The emotes and avatars that the player has received in this run of the game, until their page has shown them.
namespace CosmeticNews {

/// Returns false for cosmetics that every player has.
bool IsNews(const CosmeticUnlock& unlock);
/// Marks the tiles of new cosmetics, which it finds by name ("Avatar12"). After that, they no longer count as new.
void MarkTiles(bool ofAvatars, const engine::SceneObject& grid);

} // namespace CosmeticNews
