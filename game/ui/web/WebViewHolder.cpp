/*
 * Creates a web view for the first page, reuses it for later ones and destroys it together with
 * this component. Closing, hiding and destruction all go through `Show`, which keeps the ad banner
 * in step with the view.
 */
#include "game/ui/web/WebViewHolder.h"

#include "engine/core/Text.h"
#include "engine/scene/Layout.h"
#include "game/ads/GameAdManager.h"
#include "game/device/DeviceInfo.h"
#include "services/links/Links.h"

void WebViewHolder::Navigate(const std::string& url, bool autoVisible) {
    if (appPaused) return engine::Log::Error("Refusing to navigate webview; application paused.");
    // `WebView` reports an address without https as an error, so plain http is rewritten first.
    const std::string secure = engine::text::Replace(url, "http://", "https://");
    if (DeviceInfo::DetectedANRs() > 0) {
        engine::Log::Warning("Falling back to old API; device has had ANRs in this version.");
        // The page opens outside the game here, so no view is created and `autoVisible` has no
        // effect.
        return services::Links::OpenFromText(secure);
    }
    if (!webViewInst) InitializeWebview();
    webViewInst->LoadURL(secure);
    Show(autoVisible);
}

void WebViewHolder::InitializeWebview() {
    if (webViewInst) return engine::Log::Error("Refusing to initialize new webview; one is already active.");
    if (appPaused) return engine::Log::Error("Refusing to initialize new webview; application in background.");
    // Created inactive so that `Init` can set the close button before `WebView::OnEnable` reads
    // it.
    webViewInst = engine::InstantiateInactive(engine::Layout::Template("ui/WebView"))->GetComponent<WebView>();
    webViewInst->object->name = "NbWebView";
    webViewInst->Init(Listeners(), showCloseButton);
    webViewInst->onClosePressed.Subscribe(this, [this] { Show(false); });
}

void WebViewHolder::Show(bool visible) {
    if (GameAdManager::Available()) {
        auto& ads = *GameAdManager::Instance();
        // `hidesBanner` remembers that this holder hid the banner, so hiding the view doesn't
        // bring back one that other code hid.
        if (visible && ads.ShowBanner()) ads.HideBanner(hidesBanner = true);
        else if (!visible && hidesBanner) ads.HideBanner(hidesBanner = false);
    }
    if (!webViewInst) return;
    webViewInst->object->SetActive(visible);
    if (visible) webViewInst->SetMargins(Margins());
}

void WebViewHolder::OnDestroy() {
    // Gives the banner back before the view goes.
    Show(false);
    if (webViewInst) engine::Destroy(webViewInst->object);
}
