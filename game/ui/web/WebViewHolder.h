#pragma once

#include "game/ui/web/WebView.h"

/// What holds one `WebView`: it makes the view, keeps the ad banner out of its way, and refuses while the game is away.
class WebViewHolder : public engine::Component {
public:
    /// None before the first page.
    WebView* View() const { return webViewInst.Get(); }
    void InitializeWebview();

    void OnAppPause(bool paused) override { appPaused = paused; }
    void OnDestroy() override;

protected:
    void Navigate(const std::string& url, bool autoVisible);
    void Show(bool visible);

    virtual WebView::Events& Listeners() = 0;
    virtual WebView::Bounds Margins() const = 0;
    bool showCloseButton = true;

private:
    engine::Ref<WebView> webViewInst;
    bool appPaused = false, hidesBanner = false;
};
