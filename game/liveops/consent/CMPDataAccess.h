#pragma once

#include <string>

/// Reads the results of the consent form, which are stored under the keys of the IAB's Transparency and Consent
/// Framework. Throws if a number is invalid.
namespace CMPDataAccess {

std::string GetString(const std::string& key, const std::string& byDefault = {});
int GetInt(const std::string& key, int byDefault);
float GetFloat(const std::string& key, float byDefault);

inline int GetCmpSdkID() { return GetInt("IABTCF_CmpSdkID", -1); }
inline int GetCmpSdkVersion() { return GetInt("IABTCF_CmpSdkVersion", -1); }
inline int GetPolicyVersion() { return GetInt("IABTCF_PolicyVersion", -1); }
inline int GetGDPRApplicability() { return GetInt("IABTCF_gdprApplies", -1); }
inline std::string GetPublisherCC() { return GetString("IABTCF_PublisherCC", "AA"); }
inline int GetPurposeOneTreatment() { return GetInt("IABTCF_PurposeOneTreatment", 0); }
inline int GetUseNonStandardTexts() { return GetInt("IABTCF_UseNonStandardTexts", 0); }
inline std::string GetTCString() { return GetString("IABTCF_TCString"); }

// These contain one digit per vendor, purpose or feature.
inline std::string GetVendorConsents() { return GetString("IABTCF_VendorConsents"); }
inline std::string GetVendorLegitimateInterests() { return GetString("IABTCF_VendorLegitimateInterests"); }
inline std::string GetPurposeConsents() { return GetString("IABTCF_PurposeConsents"); }
inline std::string GetPurposeLegitimateInterests() { return GetString("IABTCF_PurposeLegitimateInterests"); }
inline std::string GetSpecialFeaturesOptIns() { return GetString("IABTCF_SpecialFeaturesOptIns"); }
inline std::string GetPublisherRestrictions(int purpose) {
    return GetString("IABTCF_PublisherRestrictions" + std::to_string(purpose));
}
inline std::string GetPublisherConsent() { return GetString("IABTCF_PublisherConsent"); }
inline std::string GetPublisherLegitimateInterests() { return GetString("IABTCF_PublisherLegitimateInterests"); }
inline std::string GetPublisherCustomPurposesConsents() { return GetString("IABTCF_PublisherCustomPurposesConsents"); }
inline std::string GetPublisherCustomPurposesLegitimateInterests() {
    return GetString("IABTCF_PublisherCustomPurposesLegitimateInterests");
}

int GetNumberOfConsentedNetworks();
/// Returns whether the player has answered the form.
bool GetUserWasUMPed();
/// Returns the values with their names, one per line.
std::string GetHumanReadableTCString();

} // namespace CMPDataAccess
