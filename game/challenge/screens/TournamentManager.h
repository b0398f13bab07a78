#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "engine/values/Color.h"
#include "game/core/texts/LocText.h"

/// A line of results: one centred text, or two side by side.
struct ResultTextLineData {
    LocText text1;
    engine::Color colorText1;
    bool isImageMark = false; ///< Shows a cup before the second text.
    LocText text2;
    engine::Color colorText2;
};

/// The tournament panel: the chosen day, lines of results, and the buttons Back and Play.
class TournamentManager : public engine::Component {
public:
    void Init(std::function<void()> onBack, std::function<void()> onPlay, bool hasMedal);
    /// Appends these lines to the existing ones.
    void ShowTextLineData(const std::vector<ResultTextLineData>& lines);
    void OnClearText();

    void Describe(engine::Fields& f) override;

private:
    void InitHeadLine();

    engine::TemplateName linePref;
    engine::Ref<engine::SceneObject> parentListLineRT;
};
