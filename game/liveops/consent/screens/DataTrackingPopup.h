#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "engine/values/Color.h"

namespace engine {
class Image;
class Label;
} // namespace engine

/// Prepares players for the system's question about tracking. Desktops don't ask it, so only testers can open this
/// popup. Configure it before its first frame.
class DataTrackingPopup : public engine::Component {
public:
    enum class Style { Statement, Question, Statistic };
    Style style = Style::Statement;
    engine::Color textAccentColor;
    bool colorButtons = false;
    engine::Picture GameRelevantImageSet;
    /// If set, these replace the default texts. `customBodyTextB` is only used together with `customBodyText`.
    std::string customTitleText, customBodyText, customBodyTextB, customButtonText;

    /// Doesn't close the popup.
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
