#pragma once

#include "engine/scene/Component.h"

class NbDialogMono;

/// Handles the back key outside the menu, where there is no `MenuInputManager`: the newest panel receives it.
class AndroidBackButtonHandler : public engine::Component {
public:
    bool minimizeOnEmptyStack = false; ///< If on, the key minimizes the window when no panel is open.

    static void RegisterDialog(NbDialogMono& dialog);
    static void UnregisterDialog(const NbDialogMono& dialog);
    static void ClearAll() { activeDialogs.clear(); }
    static bool HasActiveDialogs() { return !activeDialogs.empty(); }

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    // Panels remove themselves when they are disabled, so no pointer outlives its panel.
    inline static std::vector<NbDialogMono*> activeDialogs;
};
