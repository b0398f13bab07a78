#pragma once

/// What analytics hear of avatars and emotes.
namespace Report {

void AvatarUnlocked(int avatar, int arena);
/// Once the player has it. The price is in gems.
void EmoteBought(int price, int emote);
/// -1 stands for an empty slot.
void EmoteSwapped(int swappedIn, int swappedOut);
void EmoteUnaffordable(int price, int emote);

} // namespace Report
