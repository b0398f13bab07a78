/*
 * Reads the consent values that the consent service has stored, and derives a few facts from them.
 * All access goes through `GetString`, which asks the service anew on each call; the number
 * readers parse its text.
 */
#include "game/liveops/consent/CMPDataAccess.h"

#include "engine/core/Text.h"
#include "services/consent/Consent.h"

#include <algorithm>

std::string CMPDataAccess::GetString(const std::string& key, const std::string& byDefault) {
    // Kept in a local, because `found` points into it.
    const auto values = services::Consent::Instance().StoredValues();
    const auto found = values.find(key);
    return found != values.end() ? found->second : byDefault;
}

// A missing key and an empty text both give `byDefault`; a stored "0" gives 0.
int CMPDataAccess::GetInt(const std::string& key, int byDefault) {
    const std::string text = GetString(key);
    return text.empty() ? byDefault : static_cast<int>(engine::text::ParseInt(text));
}

float CMPDataAccess::GetFloat(const std::string& key, float byDefault) {
    const std::string text = GetString(key);
    return text.empty() ? byDefault : static_cast<float>(engine::text::ParseDouble(text));
}

// Counts the digits that are 1: "10110" gives 3, and no stored value gives 0.
int CMPDataAccess::GetNumberOfConsentedNetworks() {
    return static_cast<int>(std::ranges::count(GetVendorConsents(), '1'));
}

// Judges by the special features' text: an empty or blank text, "{}" and "[]" mean no answer. "00"
// counts as an answer, although it accepts nothing.
bool CMPDataAccess::GetUserWasUMPed() {
    const std::string optIns = GetSpecialFeaturesOptIns();
    return !engine::text::Trim(optIns).empty() && optIns != "{}" && optIns != "[]";
}

std::string CMPDataAccess::GetHumanReadableTCString() {
    using std::to_string;
    // The numbers are parsed while this list is built, so an invalid one throws before any text is
    // made. Missing values appear with their defaults, such as -1 for `gdprApplies`.
    const std::pair<const char*, std::string> lines[] = {
        {"CmpSdkID", to_string(GetCmpSdkID())},
        {"CmpSdkVersion", to_string(GetCmpSdkVersion())},
        {"PolicyVersion", to_string(GetPolicyVersion())},
        {"gdprApplies", to_string(GetGDPRApplicability())},
        {"PublisherCC", GetPublisherCC()},
        {"PurposeOneTreatment", to_string(GetPurposeOneTreatment())},
        {"UseNonStandardTexts", to_string(GetUseNonStandardTexts())},
        {"TCString", GetTCString()},
        {"VendorConsents", GetVendorConsents()},
        {"VendorLegitimateInterests", GetVendorLegitimateInterests()},
        {"PurposeConsents", GetPurposeConsents()},
        {"PurposeLegitimateInterests", GetPurposeLegitimateInterests()},
        {"SpecialFeaturesOptIns", GetSpecialFeaturesOptIns()},
        {"PublisherRestrictions", GetPublisherRestrictions(0)},
        {"PublisherConsent", GetPublisherConsent()},
        {"PublisherLegitimateInterests", GetPublisherLegitimateInterests()},
        {"PublisherCustomPurposesConsents", GetPublisherCustomPurposesConsents()},
        {"PublisherCustomPurposesLegitimateInterests", GetPublisherCustomPurposesLegitimateInterests()}};
    std::string text = "Human readable UMP TC String: ";
    // The names above lack the prefix of the stored keys, so it is added here.
    for (const auto& [name, value] : lines) text += std::string("\nIABTCF_") + name + ": " + value;
    return text;
}
