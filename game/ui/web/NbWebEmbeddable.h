#pragma once

#include "game/ui/web/WebViewHolder.h"

/// Keeps a web view over this object's rectangle.
class NbWebEmbeddable : public WebViewHolder {
public:
    void NavigateTo(const std::string& url, bool autoVisible = true) { Navigate(url, autoVisible); }
    void SetVisible(bool visible) { Show(visible); }
    void UpdateMargins(int left, int right, int top, int bottom);
    /// Returns the margins that fit the view to the rectangle.
    WebView::Bounds GetAllowedBounds() const;

    WebView::Events events;

    void Describe(engine::Fields& f) override;
    void OnRectChanged() override;
    void OnDisable() override { Show(false); }

private:
    WebView::Events& Listeners() override { return events; }
    WebView::Bounds Margins() const override { return GetAllowedBounds(); }
    void Open(std::string url) { NavigateTo(url); }
    engine::Routine FitInNextFrame();
};
