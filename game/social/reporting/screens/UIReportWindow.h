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

/// After a match: the player reports his opponent, for a reason or in his own words.
class UIReportWindow : public engine::Component {
public:
    void SetOpponentInformation(const MatchSide& opponent);
    void SendReport();
    /// After each try. An empty form isn't sent, and the window stays.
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
