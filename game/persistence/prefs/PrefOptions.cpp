// Lets testers read and write any integer in the prefs.
#include "game/core/testers/Option.h"
#include "game/persistence/prefs/NbPrefs.h"

namespace {

std::string customPrefKey;

// Returns -1 if no key is entered or the prefs don't have it, so a stored -1 looks the same as a
// missing key.
int GetCustomSavedPlayerPrefValue() {
    return !customPrefKey.empty() && NbPrefs::HasKey(customPrefKey) ? NbPrefs::GetInt(customPrefKey, -1) : -1;
}
// Without a key there is nothing to write to, so the value is dropped.
void SetCustomSavedPlayerPrefValue(int value) {
    if (!customPrefKey.empty()) NbPrefs::SetInt(customPrefKey, value);
}

const testers::Option customPrefOptions[] = {
    {"Saves", "CustomPref", &customPrefKey},
    {"Saves", "CustomPrefValue", &GetCustomSavedPlayerPrefValue, &SetCustomSavedPlayerPrefValue}};

} // namespace
