#pragma once

#include <cstdint>
#include <string>

struct FlagFields;

/// A value of the player's progress that is stored in both the prefs and the record. If the record has the value, it
/// takes precedence.
template <class T> class ProgressValue {
public:
    constexpr ProgressValue(const char* prefsKey, T FlagFields::*field, T byDefault = {})
        : prefsKey(prefsKey), field(field), byDefault(byDefault) {}
    /// Creates a value that starts with the value of `limit`.
    constexpr ProgressValue(const char* prefsKey, T FlagFields::*field, const ProgressValue& limit)
        : prefsKey(prefsKey), field(field), limit(&limit) {}
    T Get() const;
    void Set(const T& value) const;

private:
    const char* prefsKey;
    T FlagFields::*field;
    T byDefault{};
    const ProgressValue* limit = nullptr;
};

/// How far the player got in a tutorial. The tutorial's id is also the key in the prefs.
class TutorialValue {
public:
    constexpr TutorialValue(const char* id, int FlagFields::*olderField, bool wholeStep = false)
        : id(id), olderField(olderField), wholeStep(wholeStep) {}
    /// Returns 0 until a step above 0 is stored. With `wholeStep`, returns the step itself.
    int Get() const;
    void Set(int value) const;

private:
    const char* id;
    int FlagFields::*olderField;
    bool wholeStep;
};

/// The player's progress values, by name:
///
///     if (PlayerPrefsHandler::TutorialTwoComplete.Get() == 1) ...
namespace PlayerPrefsHandler {

extern const TutorialValue TutorialOneComplete, TutorialTwoComplete, TutorialThreeComplete, CoopTutorialComplete;
extern const ProgressValue<int> MaxCoopMode, CoopModeCount, SkipUpgradeTutorial, SkipQuestTutorial;
extern const ProgressValue<int> RedditGrantClaimed, DiscordGrantClaimed, WhatsappGrantClaimed, TiktokGrantClaimed;
extern const ProgressValue<std::string> LastCoopModeTicks; ///< UTC ticks as text.
extern const ProgressValue<float> VersionPlayed;

int GoalTarget();
void SetGoalTarget(int target);

// These are only stored in the prefs.
int IsTutorialEverShown(); ///< -1 until it is set.
void SetIsTutorialEverShown(int value);
bool SeenPassUnlockAnim();
void SetSeenPassUnlockAnim(bool seen);

} // namespace PlayerPrefsHandler
