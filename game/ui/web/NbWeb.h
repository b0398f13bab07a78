#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/ui/web/WebViewHolder.h"

/// A web view that fills the screen except for its margins. There is only one, and it is destroyed with its scene.
class NbWeb : public SceneSingleton<NbWeb, WebViewHolder> {
public:
    static constexpr int WEBVIEW_MARGIN_TABLET = 100, WEBVIEW_MARGIN_PHONE = 50; ///< In pixels.

    static void NavigateTo(const std::string& url, bool autoVisible = true);
    static void SetVisible(bool visible);
    static void ClosePressed() { SetVisible(false); }
    static void UpdateMargins(int left, int right, int top, int bottom);

    inline static WebView::Events events;

private:
    WebView::Events& Listeners() override { return events; }
    WebView::Bounds Margins() const override;

    std::optional<WebView::Bounds> chosenMargins;
};
