#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "engine/values/Color.h"

namespace engine {
class Image;
class Label;
} // namespace engine

/// Prepares the player for the system's question about tracking, on devices that ask it. A desktop doesn't, so only
/// testers open it. Configure it before its first frame.
class DataTrackingPopup : public engine::Component {
public:
    enum class Style { Statement, Question, Statistic };
    Style style = Style::Statement;
    engine::Color textAccentColor;
    bool colorButtons = false;
    engine::Picture GameRelevantImageSet;
    std::string customTitleText, customBodyText, customBodyTextB, customButtonText; ///< Empty: the style's own.

    /// The popup stays.
    void OkPressed();

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    struct Texts {
        std::string title, body, bodyB;
    };
    Texts TextsOfStyle() const;

    engine::Ref<engine::Label> titleText, bodyText, bodyTextB, buttonText;
    engine::Ref<engine::Image> GameRelevantGraphic, learnMoreButtonGraphic, OKButtonGraphic;
};
