/*
 * Opens the game's social pages from menu buttons. The public handlers name a network, and Open
 * looks up its address, reports the visit and opens the link.
 */
#include "engine/scene/Component.h"
#include "game/analytics/MenuReports.h"
#include "game/core/settings/Deployment.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "services/links/Links.h"

/// Buttons to the game's pages on social networks: `on.click="SocialLinks.OpenInstagram"`.
class SocialLinks : public engine::Component {
public:
    void OpenFacebook() { Open("facebook"); }
    void OpenInstagram() {
        // Recorded only if an address was found, so a button without a page leaves the preference
        // alone.
        if (Open("instagram")) NbPrefs::SetInt("instagramOpened", 1);
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("OpenFacebook", this, &SocialLinks::OpenFacebook)
            .Method("OpenInstagram", this, &SocialLinks::OpenInstagram);
    }

private:
    /// Returns false if the deployment has no such page.
    static bool Open(const std::string& network) {
        // The network name completes the settings key: "instagram" reads "community/instagram".
        const std::string address = Deployment::Text("community/" + network);
        if (address.empty()) return false;
        Report::SocialPageOpened(network.c_str());
        services::Links::Open(address);
        return true;
    }
};

static const engine::Registered<SocialLinks> registeredSocialLinks;
