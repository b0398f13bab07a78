#pragma once

struct CosmeticUnlock;
namespace engine {
class SceneObject;
}

/// The emotes and avatars that the player has got in this run, until their page has shown them.
namespace CosmeticNews {

/// What everybody owns is none.
bool IsNews(const CosmeticUnlock& unlock);
/// Marks their tiles, which are named after them ("Avatar12"). The next page is no longer told of them.
void MarkTiles(bool ofAvatars, const engine::SceneObject& grid);

} // namespace CosmeticNews
