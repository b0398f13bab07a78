#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

struct ResultButtonData {
    static constexpr int mainSkin = 1, backSkin = 2;

    LocText name;
    int color = mainSkin;
    std::function<void()> callback;
};

/// A button in the tournament panel or the collection of medals. Code sets its label, colour and action.
class ResultButtonIniter : public engine::Component {
public:
    void Show(ResultButtonData data);
    void OnClick();

    void Describe(engine::Fields& f) override;

private:
    std::vector<engine::Picture> skin;
    std::function<void()> callback;
};
