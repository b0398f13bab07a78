#pragma once

#include "engine/scene/Component.h"

/// A window or something else that lies over the screen. Of all open modals, only the one that is drawn on top receives
/// the back key.
class NbModal : public engine::Component {
public:
    static bool ModalOpen() { return !openModals.empty(); }
    /// Returns the modal that is drawn on top, or nullptr if none is open.
    static NbModal* Top();
    /// Returns the modal that was last opened or brought to the front, or nullptr if none is open.
    static NbModal* Newest() { return openModals.empty() ? nullptr : openModals.back(); }
    /// Returns the real time in seconds at which a modal was last closed.
    static double LastClosedTime() { return lastClosedTime; }
    /// Like `LastClosedTime`, but ignores a modal that closed beneath a newer one, since that uncovers nothing.
    static double LastUncoverTime() { return lastUncoverTime; }
    /// Updates `LastUncoverTime`. Call this when something that covered the screen, but isn't a modal, has closed.
    static void NoteUncovering();

    bool IsTopModal() const { return Top() == this; }
    /// Returns whether the back key was pressed for this modal, and uses up the press.
    bool ClosePress() const;

    /// Returns the real time in seconds at which the modal opened.
    double OpenedAt() const { return openedAt; }
    /// Returns whether the buttons soon respond to a player who has been tapping in one place since before the modal
    /// opened. If not, the player must pause first.
    virtual bool TakesQuickTaps() const { return false; }
    /// Moves the modal above its siblings.
    void BringToFront();

    void OnEnable() override { AddToOpenModals(); }
    void OnDisable() override { RemoveFromOpenModals(); }

protected:
    void AddToOpenModals();
    void RemoveFromOpenModals();
    static const std::vector<NbModal*>& OpenModals() { return openModals; }

private:
    // Modals remove themselves when they are disabled, so no pointer outlives its modal.
    inline static std::vector<NbModal*> openModals;
    inline static double lastClosedTime = 0, lastUncoverTime = 0;
    double openedAt = 0;
};
