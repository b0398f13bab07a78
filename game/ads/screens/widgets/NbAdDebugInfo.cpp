#include "game/ads/GameAdManager.h"

/// Once showed the availability of ads. Published layouts may still contain this component, so it removes its object.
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
