#pragma once

#include "engine/scene/Component.h"

class NbDialogMono;

/// The back key outside the menu, where no `MenuInputManager` reads it: each press closes the panel that was opened
/// last.
class AndroidBackButtonHandler : public engine::Component {
public:
    bool minimizeOnEmptyStack = false; ///< With no panel open, the key puts the window away.

    static void RegisterDialog(NbDialogMono& dialog);
    static void UnregisterDialog(const NbDialogMono& dialog);
    static void ClearAll() { activeDialogs.clear(); }
    static bool HasActiveDialogs() { return !activeDialogs.empty(); }

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    inline static std::vector<NbDialogMono*> activeDialogs; // each leaves when it is disabled, so all of them live
};
