#pragma once

#include "engine/scene/Component.h"

/// Something that covers the screen. While any is open the menu beneath rests, and only the one that is drawn on
/// top hears the back key.
class NbModal : public engine::Component {
public:
    static bool ModalOpen() { return !openModals.empty(); }
    /// None when nothing is open.
    static NbModal* Top();
    /// The one that was opened last, which may lie beneath a popup.
    static NbModal* Newest() { return openModals.empty() ? nullptr : openModals.back(); }
    /// Real seconds at which a modal left the screen last.
    static double LastClosedTime() { return lastClosedTime; }
    /// The same, but for those that went under a newer one.
    static double LastUncoverTime() { return lastUncoverTime; }

    bool IsTopModal() const { return Top() == this; }
    /// Whether the back key was pressed for this modal. The press is then used up.
    bool ClosePress() const;

    /// Above its siblings, and the one that hears the back key if it is open.
    void BringToFront();

    void OnEnable() override { AddToOpenModals(); }
    void OnDisable() override { RemoveFromOpenModals(); }

protected:
    void AddToOpenModals();
    void RemoveFromOpenModals();
    static const std::vector<NbModal*>& OpenModals() { return openModals; }

private:
    inline static std::vector<NbModal*> openModals; // each leaves when it is disabled, so all of them live
    inline static double lastClosedTime = 0, lastUncoverTime = 0;
};
