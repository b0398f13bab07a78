/*
 * Asks for consent through the game's own form, and keeps the answer in a JSON file.
 * `FollowStoredAnswer` derives the status fields from that file, both when Europe is simulated and
 * after the player has answered. A new answer is therefore stored first and then read back, and
 * has the same effect as one from an earlier start.
 */
#include "services/consent/Consent.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"

namespace services {
namespace {

class LocalConsent final : public Consent {
public:
    void RequestUpdate(const std::vector<std::string>&, int debugGeography, Callback<Nothing> done) override {
        Reply<Nothing>(std::move(done), [this, debugGeography] {
            // Other values leave the fields as they are. They start as `NotRequired` with ads
            // allowed, so no form is shown.
            if (debugGeography == static_cast<int>(DebugGeography::EEA)) FollowStoredAnswer();
            return Nothing();
        });
    }

    void ShowFormIfRequired(Callback<Nothing> done) override { ShowForm(status == Status::Required, std::move(done)); }
    void ShowPrivacyOptions(Callback<Nothing> done) override { ShowForm(privacyOptionsRequired, std::move(done)); }
    // Only the file goes. The fields keep their values until the stored answer is followed again.
    void Reset() override { engine::RemoveFile(File()); }

    std::map<std::string, std::string> StoredValues() const override {
        const engine::FileContent file = engine::ReadFile(File());
        try {
            if (file) return engine::FromJson<std::map<std::string, std::string>>(file.bytes);
        } catch (const std::exception& error) {
            engine::Log::Warning("Can't read the stored consent, so the player will be asked again: {}", error.what());
            engine::MoveAside(File());
        }
        return {};
    }

private:
    static std::filesystem::path File() { return engine::Folders::Data() / "consent.json"; }

    void FollowStoredAnswer() {
        // This is a temporary copy, so a missing key simply gives an empty string. A missing or
        // unreadable file thus leads to `Required`.
        purposeConsents = StoredValues()["IABTCF_PurposeConsents"];
        // A refusal is an answer too: "00000000000" isn't empty, so the status is `Obtained`, but
        // `AllowsStorage` returns false because the first digit isn't 1.
        status = purposeConsents.empty() ? Status::Required : Status::Obtained;
        canRequestAds = status == Status::Obtained; // even after a refusal, for ads that store nothing
        privacyOptionsRequired = true;
        // Comes last, so that handlers see all the fields updated.
        onChanged();
    }

    void ShowForm(bool isNeeded, Callback<Nothing> done) {
        // In these cases the player isn't asked, and neither the file nor the status changes.
        if (!isNeeded || !askPlayer || !faults.error.empty())
            return Reply<Nothing>(std::move(done), [] { return Nothing(); });
        askPlayer([this, done](bool agrees) {
            Reply<Nothing>(done, [this, agrees] {
                Store(agrees);
                // Must follow `Store`, because it reads the answer from the file.
                FollowStoredAnswer();
                return Nothing();
            });
        });
    }

    /// The form has one question, so all purposes get the same answer. We are the only vendor.
    static void Store(bool agrees) {
        constexpr std::size_t purposes = 11;
        const char digit = agrees ? '1' : '0';
        const std::map<std::string, std::string> values{{"IABTCF_gdprApplies", "1"},
                                                        {"IABTCF_PolicyVersion", "4"},
                                                        {"IABTCF_PurposeConsents", std::string(purposes, digit)},
                                                        {"IABTCF_PublisherConsent", std::string(purposes, digit)},
                                                        {"IABTCF_VendorConsents", std::string(1, digit)},
                                                        {"IABTCF_SpecialFeaturesOptIns", "00"}};
        engine::WriteFile(File(), engine::ToJson(values, true));
    }
};

} // namespace

Consent& Consent::Instance() {
    static LocalConsent consent;
    return consent;
}

} // namespace services
