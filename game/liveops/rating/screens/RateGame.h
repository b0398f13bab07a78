#pragma once

#include "engine/scene/Component.h"

namespace engine {
class TextInput;
}

/// Asks for stars. Enough of them lead on to the store; fewer to a field for what should be better. It stands on a
/// window.
class RateGame : public engine::Component {
public:
    int remindRating = 5; ///< What each "later" on the store's panel adds to the pref of this name.

    /// Choosing a star is the answer.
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

    engine::Ref<engine::SceneObject> starButtons; ///< Each child has a child "Full".
    engine::Ref<engine::SceneObject> mainPanel, feedBackPanel, ratingMarketPanel;
    engine::Ref<engine::TextInput> tmpUserMessage;
    int ratedApp = 0;
    bool isAnswered = false;
};
