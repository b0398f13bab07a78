#pragma once

#include "game/ui/framework/NbModal.h"

namespace engine {
class Label;
class RectTransform;
} // namespace engine

/// Takes the place of a web page inside the game. Showing real pages would need a browser engine, so this shows the
/// address and offers to open it in the desktop's browser. Layout "ui/WebView".
class WebView : public NbModal {
public:
    using WebViewEvent = engine::Event<WebView&, const std::string& /*message*/>;
    /// Events are raised shortly after the calls that cause them. No page runs here, so the events for scripts, hooks,
    /// cookies and server errors are never raised.
    struct Events {
        WebViewEvent OnWebViewStarted, OnWebViewLoaded, OnWebViewErr;
        WebViewEvent OnWebViewHttpErr, OnWebViewHooked, OnWebViewJsCallback, GetWebViewCookies;
    };
    /// Pixels at the edges of the screen that stay free.
    struct Bounds {
        int left = 0, right = 0, top = 0, bottom = 0;
        bool operator==(const Bounds&) const = default;
    };

    void Init(Events& listeners, bool showCloseButton);
    void LoadURL(const std::string& address);
    void SetMargins(const Bounds& margins);
    engine::Event<> onClosePressed;

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override { RemoveFromOpenModals(); }

private:
    void PressClose() { onClosePressed(); }
    void OpenInBrowser();
    void Raise(WebViewEvent Events::*event);

    Events* events = nullptr; ///< Belongs to the `WebViewHolder`.
    std::string url;
    engine::Ref<engine::RectTransform> panel;
    engine::Ref<engine::Label> address;
    engine::Ref<engine::SceneObject> closeButton, veil;
};
