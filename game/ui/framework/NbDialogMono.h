#pragma once

#include "engine/scene/Component.h"

/// A panel that the back key closes in scenes with an `AndroidBackButtonHandler`.
class NbDialogMono : public engine::Component {
public:
    bool canDismissWithBackButton = true;

    /// Called when the back key is pressed while this is the newest panel.
    virtual void OnAndroidBackButtonPressed() {
        if (canDismissWithBackButton) object->SetActive(false);
    }

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
};
