#include "game/ads/GameAdManager.h"

/// The panel that once showed the fill of ads. Published layouts may still hold one: it takes its object away.
class NbAdDebugInfo : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("ShowInterstitial", this, &NbAdDebugInfo::ShowInterstitial);
    }
    void OnCreate() override { engine::Destroy(object); }

private:
    void ShowInterstitial() { GameAdManager::Instance()->mediation.ShowInterstitialAd(); }
};

static const engine::Registered<NbAdDebugInfo> registeredNbAdDebugInfo;
