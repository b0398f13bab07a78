/*
 * Gives static access to one shared web view, and creates its object when a page is requested and
 * there is none.
 */
#include "game/ui/web/NbWeb.h"

#include "game/device/DeviceInfo.h"

void NbWeb::NavigateTo(const std::string& url, bool autoVisible) {
    if (!Available()) engine::SceneObject::Create("NbWeb")->AddComponent<NbWeb>();
    Instance()->Navigate(url, autoVisible);
}

void NbWeb::SetVisible(bool visible) {
    if (Available()) Instance()->Show(visible);
}

void NbWeb::UpdateMargins(int left, int right, int top, int bottom) {
    // Margins given before a view exists are dropped, not kept for later.
    if (!Available() || Instance()->View() == nullptr) return;
    Instance()->chosenMargins = {left, right, top, bottom};
    Instance()->View()->SetMargins(*Instance()->chosenMargins);
}

WebView::Bounds NbWeb::Margins() const {
    const int margin = DeviceInfo::IsDeviceTablet() ? WEBVIEW_MARGIN_TABLET : WEBVIEW_MARGIN_PHONE;
    // Margins chosen through `UpdateMargins` replace the device's default each time the view is
    // shown.
    return chosenMargins.value_or(WebView::Bounds{margin, margin, margin, margin});
}
