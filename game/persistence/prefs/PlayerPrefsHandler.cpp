/*
 * Keeps the player's progress in two places: the prefs, which work without a record, and the flags
 * of the `UserData` record. Each `Set` writes the prefs first and touches the record only if one
 * is available, so a value set early still survives. Each matching `Get` asks the record first and
 * falls back to the prefs under the same key. The goal target follows the same path with free
 * functions, while the last four functions use the prefs alone.
 */
#include "game/persistence/prefs/PlayerPrefsHandler.h"

#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FlagFields.h"

namespace {

FlagFields& Flags() { return UserData::Instance()->userDataInfo.flags; }

// The overloads let the templates below call one name and have the compiler pick the prefs type
// from `T`.
int Read(const char* key, int byDefault) { return NbPrefs::GetInt(key, byDefault); }
float Read(const char* key, float byDefault) { return NbPrefs::GetFloat(key, byDefault); }
std::string Read(const char* key, const std::string& byDefault) { return NbPrefs::GetString(key, byDefault); }
void Write(const char* key, int value) { NbPrefs::SetInt(key, value); }
void Write(const char* key, float value) { NbPrefs::SetFloat(key, value); }
void Write(const char* key, const std::string& value) { NbPrefs::SetString(key, value); }

// Decides whether the record's value counts. Empty text, 0 and negative numbers mean "not in the
// record", so the prefs are read instead.
bool HasValue(const std::string& value) { return !value.empty(); }
bool HasValue(float value) { return value > 0; }
bool HasValue(int value) { return value > 0; }

constexpr const char* goalTarget = "goalTarget";
constexpr const char* tutorialEverShown = "IsTutorialEverShown";
constexpr const char* passUnlocked = "passUnlocked";

} // namespace

// A stored 0 still comes back as 0: the record's 0 is passed over, but `Set` also wrote it to the
// prefs, where the key is found. The default matters only if neither place has a value.
template <class T> T ProgressValue<T>::Get() const {
    if (UserData::Instance() && HasValue(Flags().*field)) return Flags().*field;
    // With a `limit`, the default is that value's current `Get`, not a constant. If nothing is
    // stored, `CoopModeCount` asks `MaxCoopMode`, which answers 5.
    return Read(prefsKey, limit != nullptr ? limit->Get() : byDefault);
}

template <class T> void ProgressValue<T>::Set(const T& value) const {
    Write(prefsKey, value);
    if (!UserData::Available()) return;
    Flags().*field = value;
    UserData::Instance()->SaveUserData(true);
}

// The member templates are defined in this source file, so other files can link only against the
// types instantiated here. A `ProgressValue` of another type needs its own line.
template class ProgressValue<int>;
template class ProgressValue<float>;
template class ProgressValue<std::string>;

// Looks in three places, newest first: the entry in `tutorialProgress`, then the older field if it
// is at least 1, then the prefs.
int TutorialValue::Get() const {
    if (!UserData::Available()) return NbPrefs::GetInt(id);
    const FlagFields& info = Flags();
    if (info.tutorialProgress.HasData(id)) {
        const int step = info.tutorialProgress.GetTutorialCompletion(id);
        // Without `wholeStep` callers get only 0 or 1, so a comparison with 1 also holds for later
        // steps: 3 becomes 1 and -1 becomes 0.
        return wholeStep ? step : std::min(std::max(step, 0), 1);
    }
    return info.*olderField >= 1 ? info.*olderField : NbPrefs::GetInt(id);
}

// Fills all three places that `Get` reads, so they agree whichever of them answers.
void TutorialValue::Set(int value) const {
    NbPrefs::SetInt(id, value);
    if (!UserData::Available()) return;
    Flags().*olderField = value;
    Flags().tutorialProgress.UpdateTutorialCompletion(id, value);
}

namespace PlayerPrefsHandler {

const TutorialValue TutorialOneComplete("tut1complete", &FlagFields::tut1Complete);
const TutorialValue TutorialTwoComplete("tut2complete", &FlagFields::tut2Complete);
const TutorialValue TutorialThreeComplete("tut3complete", &FlagFields::tut3Complete, true);
const TutorialValue CoopTutorialComplete("coopTutComplete", &FlagFields::coopTutComplete);
const ProgressValue<int> MaxCoopMode("MaxCoopMode", &FlagFields::maxCoopMode, 5);
// Passing `MaxCoopMode` selects the constructor that keeps a pointer to it, so that object must
// live as long as this one.
const ProgressValue<int> CoopModeCount("CoopModeCount", &FlagFields::coopModeCount, MaxCoopMode);
const ProgressValue<int> SkipUpgradeTutorial("skipTutUpgradeStep", &FlagFields::skipUpgradeTut);
const ProgressValue<int> SkipQuestTutorial("skipTutQuestStep", &FlagFields::skipQuestTut);
const ProgressValue<int> RedditGrantClaimed("RedditGrantClaimed", &FlagFields::redditGrantClaimed);
const ProgressValue<int> DiscordGrantClaimed("DiscordGrantClaimed", &FlagFields::discordGrantClaimed);
const ProgressValue<int> WhatsappGrantClaimed("WhatsappGrantClaimed", &FlagFields::whatsappGrantClaimed);
const ProgressValue<int> TiktokGrantClaimed("TiktokGrantClaimed", &FlagFields::tiktokGrantClaimed);
const ProgressValue<std::string> LastCoopModeTicks("LastCoopModePlayedTicks", &FlagFields::lastCoopModeTicks, "0");
const ProgressValue<float> VersionPlayed("versionPlayed", &FlagFields::versionPlayed);

int GoalTarget() {
    const int stored = UserData::Instance() ? Flags().goalTarget : 0;
    return stored >= 1 ? stored : NbPrefs::GetInt(goalTarget);
}

void SetGoalTarget(int target) {
    NbPrefs::SetInt(goalTarget, target);
    if (!UserData::Available()) return;
    Flags().goalTarget = target;
    UserData::Instance()->SaveUserData(true);
    // Raised last, so listeners that call `GoalTarget` already get the new value.
    UserData::OnGoalProgressChange(target);
}

int IsTutorialEverShown() { return NbPrefs::GetInt(tutorialEverShown, -1); }
void SetIsTutorialEverShown(int value) { NbPrefs::SetInt(tutorialEverShown, value); }
bool SeenPassUnlockAnim() { return NbPrefs::GetInt(passUnlocked) == 1; }
void SetSeenPassUnlockAnim(bool seen) { NbPrefs::SetInt(passUnlocked, seen ? 1 : 0); }

} // namespace PlayerPrefsHandler
