#pragma once

/// What analytics hear of avatars and emotes.
namespace Report {

void AvatarUnlocked(int avatar, int arena);
void EmoteUsed(int emote);

} // namespace Report
