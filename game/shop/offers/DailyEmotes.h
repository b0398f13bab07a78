#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"

#include <string>
#include <vector>

/// The emotes that are for sale today. Those that the player lacks come first.
class DailyEmotes {
public:
    static constexpr int emotesToShow = 3;
    static constexpr int EmotePrice = 250; ///< Gems.

    inline static engine::Event<> OnChanged;

    /// Reads the stored selection, or makes one. For each menu.
    static void Load();
    static void RenewIfDue();
    static void ForceRefresh();
    static const std::vector<int>& CurrentEmotes();
    static engine::DateTime CycleEnd();

    static bool IsOwned(int emote);
    /// False, and nothing has changed, when he has it or can't pay.
    static bool Purchase(int emote);

    static std::string GetDailyEmotesAsJson();
    static void LoadDailyEmotesFromJson(const std::string& json);
};
