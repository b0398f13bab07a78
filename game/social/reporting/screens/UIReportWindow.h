#pragma once

#include "engine/scene/Component.h"

#include <array>

namespace engine {
class TextInput;
class Toggle;
} // namespace engine
class AvatarPrefab;
class LocalizedTMPro;
struct MatchSide;

/// Lets the player report the other player after a match, with a reason or in their own words.
class UIReportWindow : public engine::Component {
public:
    void SetOpponentInformation(const MatchSide& opponent);
    void SendReport();
    /// Raised after each attempt. If the form is empty, nothing is sent and the window stays open.
    engine::Event<bool /*is sent*/> ReportButtonClicked;

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<AvatarPrefab> opponentAvatar;
    engine::Ref<LocalizedTMPro> opponentName;
    std::array<engine::Ref<engine::Toggle>, 3> reportReasons;
    engine::Ref<engine::TextInput> reportDescription;

    std::string subject;
    bool isSent = false;
};
