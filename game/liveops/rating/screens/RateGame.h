#pragma once

#include "engine/scene/Component.h"

namespace engine {
class TextInput;
}

/// Asks for a star rating. With enough stars, the store asks next. Otherwise, the player can write what should be
/// better. Needs an `NbWindow` on the same object.
class RateGame : public engine::Component {
public:
    /// Added to the pref `remindRating` each time the player taps "later" on the panel that leads to the store.
    int remindRating = 5;

    /// Called when the player taps a star.
    void RateApplication(int stars);
    void ShowRateMarket();

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnDisable() override;

private:
    void AcceptRating();
    void ShowFeedBack();
    void RateMarket();
    void RateLater();
    void ClosePopUp();
    void SendMail() { FinishFeedback(true); }
    void SkipMail() { FinishFeedback(false); }
    void FinishFeedback(bool isSent);
    void ShowPanel(const engine::SceneObject& panel);
    void CloseWindow(bool rated);

    engine::Ref<engine::SceneObject> starButtons; ///< Each child has a child named "Full".
    engine::Ref<engine::SceneObject> mainPanel, feedBackPanel, ratingMarketPanel;
    engine::Ref<engine::TextInput> tmpUserMessage;
    int ratedApp = 0;
    bool isAnswered = false;
};
