#pragma once

#include "engine/core/Event.h"
#include "game/core/testers/Option.h"

/// The table of everything that testers can read, set and press. The panel displays it. Tests use options and actions
/// by their names, with or without the panel:
///
///     SROptions::Set("Gems", 500);
///     SROptions::Press("UnlockAllCards");
///     EXPECT_EQ(SROptions::Get<int>("Gems"), 500);
class SROptions {
public:
    static SROptions& Current();

    /// Returns all lines, sorted by category, then by `Details::sort`, then by name.
    static std::vector<const testers::Line*> Lines();

    // These throw if there is no line with this name and kind. `Press` doesn't ask for confirmation.
    static void Set(std::string_view name, const testers::Value& value) { FindOption(name).Set(value); }
    template <class T> static T Get(std::string_view name) {
        const testers::Value value = FindOption(name).Get();
        if constexpr (std::is_same_v<T, bool>) return std::get<bool>(value);
        else if constexpr (std::is_integral_v<T>) return static_cast<T>(std::get<std::int64_t>(value));
        else if constexpr (std::is_floating_point_v<T>) return static_cast<T>(std::get<double>(value));
        else return testers::ToText(value);
    }
    static void Press(std::string_view name);
    static const testers::Option& FindOption(std::string_view name);

    /// Logs a change and raises `PropertyChanged`. Setting an option does this, unless its `announced` is "".
    static void OnValueChanged(const std::string& name, const testers::Value& value);
    static void OnPropertyChanged(const std::string& name) { PropertyChanged(name); }

    inline static engine::Event<const std::string&> PropertyChanged;
    inline static engine::Event<> OnThemeChanged, OnCreepSkinChanged;
    /// Raised before a tester moves the player to another point in the game, where running tutorials no longer fit.
    inline static engine::Event<> OnSkippingAhead;

private:
    friend class testers::Line;
    std::vector<const testers::Line*> lines;
};
