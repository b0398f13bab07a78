#pragma once

#include "game/ui/web/WebView.h"

/// Owns a `WebView`: it creates the view, hides the ad banner while the view is shown, and refuses to open pages while
/// the game is in the background.
class WebViewHolder : public engine::Component {
public:
    /// Returns nullptr if there is no view yet.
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
