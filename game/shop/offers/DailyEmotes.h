#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"

#include <string>
#include <vector>

/// Selects the emotes that are on sale today. Emotes that the player doesn't own come first.
class DailyEmotes {
public:
    static constexpr int emotesToShow = 3;
    static constexpr int EmotePrice = 250; ///< In gems.

    inline static engine::Event<> OnChanged;

    /// Loads the stored selection, or creates one.
    static void Load();
    static void RenewIfDue();
    static void ForceRefresh();
    static const std::vector<int>& CurrentEmotes();
    static engine::DateTime CycleEnd();

    static bool IsOwned(int emote);
    /// Returns false, without changing anything, if the player already owns the emote or can't pay.
    static bool Purchase(int emote);

    static std::string GetDailyEmotesAsJson();
    static void LoadDailyEmotesFromJson(const std::string& json);
};
