#pragma once

/// Analytics reports about avatars and emotes.
namespace Report {

void AvatarUnlocked(int avatar, int arena);
/// Call this after the player has received the emote.
void EmoteBought(int price, int emote);
/// The id is -1 for an empty slot.
void EmoteSwapped(int swappedIn, int swappedOut);
void EmoteUnaffordable(int price, int emote);

} // namespace Report
