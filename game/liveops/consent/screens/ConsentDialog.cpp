/*
 * Fills a label with the names of the data partners when the dialog starts. The text comes from a
 * static function that begins with a fixed list and can extend it from JSON; the dialog itself
 * passes none and so shows the fixed names.
 */
#include "game/liveops/consent/screens/ConsentDialog.h"

#include "engine/core/Json.h"
#include "engine/ui/Label.h"

#include <fmt/format.h>

static const engine::Registered<ConsentDialog> registeredConsentDialog;

namespace {
struct ConsentPartner {
    std::string name;
    void Describe(engine::Fields& f) { f("name", name); }
};
} // namespace

std::string ConsentDialog::parseKochavaPartners(const std::string& json) {
    std::vector<std::string> names = {"House Ads",       "Ad Mediation",   "Ad Revenue",    "Attribution",
                                      "Cloud Analytics", "Game Analytics", "Monitoring",    "Crash Reports",
                                      "Cloud Saves",     "Sign-In",        "Push Messages", "Remote Settings",
                                      "Match Rooms",     "Store Receipts"};
    if (!json.empty())
        for (const ConsentPartner& partner : engine::FromJson<std::vector<ConsentPartner>>(json)) {
            // Looks for a listed name inside the partner's name, not the reverse, so "Crash
            // Reports Plus" is dropped but "Reports" is added. Added names join the list at once,
            // which also filters later duplicates.
            const auto covers = [&](const std::string& name) { return partner.name.find(name) != std::string::npos; };
            if (!partner.name.empty() && std::ranges::none_of(names, covers)) names.push_back(partner.name);
        }
    return fmt::format("Partners: {}", fmt::join(names, ", "));
}

void ConsentDialog::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("GDPRPartnerList", GDPRPartnerList);
}

void ConsentDialog::OnStart() { GDPRPartnerList->SetPlainText(parseKochavaPartners({})); }
