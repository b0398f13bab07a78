/*
 * Keeps one box for each overlay that is switched on. Twice a second OnUpdate goes through the
 * registered overlays, and Refresh creates, fills or destroys the box that bears the overlay's
 * name.
 */
#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "engine/ui/Label.h"
#include "game/core/testers/Overlay.h"

/// Shows the overlays that are switched on, one below another.
class OverlayColumn : public engine::Component {
public:
    static constexpr double secondsBetweenRefreshes = 0.5;

    void OnUpdate() override {
        if (engine::Time::Real() < nextRefresh) return;
        nextRefresh = engine::Time::Real() + secondsBetweenRefreshes;
        for (const testers::Overlay* overlay : testers::Overlay::All()) {
            // Each overlay has its own try block, so one that throws is logged under its name and
            // the others are still refreshed.
            try {
                Refresh(*overlay);
            } catch (...) {
                engine::Log::CurrentException(overlay->name);
            }
        }
    }

private:
    void Refresh(const testers::Overlay& overlay) {
        // The name is the link between an overlay and its box, so two overlays with the same name
        // would share one.
        engine::SceneObject* box = object->Find(overlay.name);
        if (!overlay.isShown()) return engine::Destroy(box);
        if (box == nullptr) {
            box = engine::Instantiate(engine::Layout::Template("testers/Overlay"), object);
            box->name = overlay.name;
        }
        // The text is requested only from overlays that are shown, so a costly one takes no time
        // while it is off.
        box->GetComponentInChildren<engine::Label>()->SetText(overlay.text());
    }

    double nextRefresh = 0;
};

static const engine::Registered<OverlayColumn> registeredOverlayColumn;
