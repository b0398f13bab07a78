/*
 * Shows an address in a panel and reports the outcome of loading through the listeners passed to
 * `Init`. `Init` has to come before the view is activated and before `LoadURL`, because activation
 * reads the state of the close button and the events go through the stored pointer.
 */
#include "game/ui/web/WebView.h"

#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "services/links/Links.h"

static const engine::Registered<WebView> registeredWebView;

void WebView::Describe(engine::Fields& f) {
    NbModal::Describe(f);
    f("panel", panel)("address", address)("closeButton", closeButton)("veil", veil);
    f.Method("PressClose", this, &WebView::PressClose).Method("OpenInBrowser", this, &WebView::OpenInBrowser);
}

void WebView::Init(Events& listeners, bool showCloseButton) {
    events = &listeners;
    closeButton->SetActive(showCloseButton);
    veil->SetActive(showCloseButton); // a view without a close button is part of its screen
}

void WebView::OnEnable() {
    // Only a view that can be closed counts as an open window.
    if (closeButton->IsActiveSelf()) AddToOpenModals();
}

void WebView::OnUpdate() {
    if (ClosePress()) PressClose();
}

void WebView::LoadURL(const std::string& newUrl) {
    url = newUrl;
    address->SetPlainText(url);
    Raise(&Events::OnWebViewStarted);
    // The prefix alone decides the outcome, as nothing is fetched.
    Raise(url.starts_with("https://") ? &Events::OnWebViewLoaded : &Events::OnWebViewErr);
}

void WebView::Raise(WebViewEvent Events::*event) {
    // The address is copied now, so an event still carries its own one if another page is loaded
    // before it is raised.
    engine::Tween::CallLater(this, 0, [this, event, message = url] { (events->*event)(*this, message); });
}

void WebView::SetMargins(const Bounds& margins) {
    auto& canvas = *GetComponent<engine::Canvas>();
    canvas.FitScreen();
    // Converts pixels to canvas units: at a scale factor of 2, a margin of 100 pixels becomes 50
    // units. The order here is left, top, right, bottom, unlike in `Bounds`.
    const glm::vec4 units = glm::vec4(margins.left, margins.top, margins.right, margins.bottom) / canvas.ScaleFactor();
    panel->Fill(units.x, units.y, units.z, units.w);
}

void WebView::OpenInBrowser() { services::Links::OpenFromText(url); }
