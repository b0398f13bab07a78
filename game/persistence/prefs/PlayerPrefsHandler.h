#pragma once

#include <cstdint>
#include <string>

struct FlagFields;

/// A value of the player's progress that is written to the prefs and to the record: some are needed before the record
/// is there. The record answers when it has a value.
template <class T> class ProgressValue {
public:
    constexpr ProgressValue(const char* prefsKey, T FlagFields::*field, T byDefault = {})
        : prefsKey(prefsKey), field(field), byDefault(byDefault) {}
    /// Until it is set, it is as large as its limit.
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

/// How far the player got in a tutorial; its id is also its key in the prefs.
class TutorialValue {
public:
    constexpr TutorialValue(const char* id, int FlagFields::*olderField, bool wholeStep = false)
        : id(id), olderField(olderField), wholeStep(wholeStep) {}
    /// 1 when it is done, else 0; the step itself for those that tell it.
    int Get() const;
    void Set(int value) const;

private:
    const char* id;
    int FlagFields::*olderField;
    bool wholeStep;
};

/// The progress values that the menu asks for by name:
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

// These live in the prefs only.
int IsTutorialEverShown(); ///< -1 until it is set.
void SetIsTutorialEverShown(int value);
bool SeenPassUnlockAnim();
void SetSeenPassUnlockAnim(bool seen);

} // namespace PlayerPrefsHandler
