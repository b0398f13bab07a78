#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/ui/coach/SpeechBubble.h"

/// Shown in place of a list that has no rows. Lay "ui/ListState" over the list.
class ListState : public engine::Component {
public:
    /// Shows a text in place of the rows. It can say how to fill the list.
    void ShowEmpty(const LocText& text, Face face = Face::Guide);
    // While the player still has to choose between two copies of their progress, `ShowLoading` and `ShowOffline` show a
    // message about that instead, with a button that lets the player choose.
    void ShowLoading();
    /// Shows a button that raises `onRetry`. Without `text`, the message blames the connection.
    void ShowOffline(const LocText& text = {});
    void Hide() { object->SetActive(false); }

    engine::Event<> onRetry;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    void Show(std::string_view state, const LocText& text);
    void Dress();
    void Retry();

    std::string state;
    LocText text;
    bool asksForChoice = false;
};
